/*
 * Takes an address apart into base, query parameters and fragment, lets the caller set parameters,
 * and joins the parts again. The setters all go through With and return the builder, so they can
 * be chained before Build. Values from the address are kept as they were written, and With escapes
 * the new ones, so nothing is escaped twice.
 */
#include "app/liveops/events/LiveOpsEventWebUrlBuilder.h"

namespace Veltro {

LiveOpsEventWebUrlBuilder::LiveOpsEventWebUrlBuilder(std::string_view address) {
  // The fragment is cut off first, because a '?' behind the '#' belongs to it: "a?x=1#b?c" gives
  // the base "a", the parameter x=1 and the fragment "#b?c".
  const std::size_t fragment = std::min(address.find('#'), address.size());
  fragment_ = address.substr(fragment);
  address = address.substr(0, fragment);
  const std::size_t query = std::min(address.find('?'), address.size());
  base_ = address.substr(0, query);
  if (query == address.size()) return;
  for (const std::string_view piece : Split(address.substr(query + 1), '&')) {
    const auto parts = Split(piece, '=');
    if (parts.size() == 2) parameters_.Set(parts[0], std::string(parts[1]));
  }
}

LiveOpsEventWebUrlBuilder& LiveOpsEventWebUrlBuilder::With(std::string_view name, const Text& value) {
  // A null value changes nothing, so a parameter of that name from the address stays.
  if (value) parameters_.Set(name, EscapeUrl(*value));
  return *this;
}

LiveOpsEventWebUrlBuilder& LiveOpsEventWebUrlBuilder::WithApiToken(const Text& token) {
  return With("token", token);
}
LiveOpsEventWebUrlBuilder& LiveOpsEventWebUrlBuilder::WithGameAccountId(const Text& id) {
  return With("game_account_id", id);
}
LiveOpsEventWebUrlBuilder& LiveOpsEventWebUrlBuilder::WithCallbackVersion(std::int32_t version) {
  return With("callback_version", std::to_string(version));
}
LiveOpsEventWebUrlBuilder& LiveOpsEventWebUrlBuilder::WithResolution(const Text& resolution) {
  return With("resolution", resolution);
}
LiveOpsEventWebUrlBuilder& LiveOpsEventWebUrlBuilder::WithDeviceSize(std::int32_t width,
                                                                     std::int32_t height) {
  return With("screen_width", std::to_string(width)).With("screen_height", std::to_string(height));
}
LiveOpsEventWebUrlBuilder& LiveOpsEventWebUrlBuilder::WithEventId(std::optional<std::int32_t> id) {
  return With("event_id", id ? Text(std::to_string(*id)) : Text());
}

std::string LiveOpsEventWebUrlBuilder::Build() const {
  std::vector<std::string> pieces;
  for (const auto& [name, value] : parameters_) pieces.push_back(name + "=" + value.value_or(""));
  // The fragment has to come last: "page#top" with the event 7 becomes "page?event_id=7#top".
  return base_ + (pieces.empty() ? "" : "?") + Join(pieces, "&") + fragment_;
}

}  // namespace Veltro
