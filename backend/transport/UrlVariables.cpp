/*
 * Keeps named values in order, spells them as text fields, and decides for two kinds of request
 * where the content goes. ToString and ToWWWForm share EachField, so a value reads the same in a
 * query and in a form; only Bytes part ways, as a form takes them as binary data.
 * HttpFormDataRequest chooses between query and form by the method, while HttpJsonRequest sends
 * what GetData gives.
 */
#include "backend/transport/UrlVariables.h"

#include "backend/transport/WWWFormBuilder.h"
#include "base/Clock.h"
#include "base/Format.h"
#include "base/Query.h"

namespace Veltro {
namespace {

// On an equally good match a plain function is preferred to a template, so a bool comes here and
// not to ToText.
std::string Plain(bool value) { return value ? "true" : "false"; }
std::string Plain(const auto& value) { return ToText(value); }

// Counted like the times of files: from 1601 on.
std::int64_t FileTime() { return (Clock::Current().UtcNow() - DateTime::Of(1601, 1, 1)).Ticks(); }

}  // namespace

UrlVariables& UrlVariables::Add(std::string name, Value value) {
  // The search is linear, which keeps the order: a=1, b=2 and then a=3 give a=3, b=2.
  const auto same = std::ranges::find(values_, name, &std::pair<std::string, Value>::first);
  if (same == values_.end()) {
    values_.emplace_back(std::move(name), std::move(value));
  } else {
    same->second = std::move(value);
  }
  return *this;
}

// The pointer holds only until the next Add, which may move the pairs.
const UrlVariables::Value* UrlVariables::Find(std::string_view name) const {
  const auto found = std::ranges::find(values_, name, &std::pair<std::string, Value>::first);
  return found == values_.end() ? nullptr : &found->second;
}

void UrlVariables::ThrowOtherType(std::string_view name) {
  throw InvalidOperationException(Format("The variable {0} has another type", name));
}

void UrlVariables::EachField(const std::string& name, const Value& value, const TakeField& take) {
  std::visit(
      [&](const auto& content) {
        using Content = std::remove_cvref_t<decltype(content)>;
        if constexpr (std::same_as<Content, Text>) {
          if (content) take(name, *content);
        } else if constexpr (std::same_as<Content, Bytes>) {
          take(name, content.Data);
        } else if constexpr (std::same_as<Content, Ref<TextMap>>) {
          if (!content) return;
          for (const auto& [key, text] : *content) {
            // An entry without a text is skipped, but one with an empty text is sent, as "m[e]=".
            if (text) take(Format("{0}[{1}]", name, key), *text);
          }
        } else if constexpr (requires { content->size(); }) {
          if (!content) return;
          // Each item becomes a Value of its own and passes through here again under the same
          // name: 1 and 2 in "b" give b=1 and b=2. RestParameters adds its "[]" beforehand.
          for (const auto& item : *content) EachField(name, item, take);
        } else {
          take(name, Plain(content));
        }
      },
      value);
}

std::string UrlVariables::ToString() const {
  std::string query;
  for (const auto& [name, value] : values_) {
    EachField(name, value,
              [&](const std::string& field, const std::string& text) { AddToQuery(query, field, text); });
  }
  return query;
}

Lumen::WebForm UrlVariables::ToWWWForm(IWWWFormBuilder* formBuilder) const {
  if (!formBuilder) throw ArgumentException("formBuilder");
  for (const auto& [name, value] : values_) {
    // EachField would hand these over as a text field, so they are caught first.
    if (const auto* bytes = std::get_if<Bytes>(&value)) {
      formBuilder->AddBinaryData(name, bytes->Data);
    } else {
      EachField(name, value, [&](const std::string& field, const std::string& text) {
        formBuilder->AddField(field, text);
      });
    }
  }
  return formBuilder->Build();
}

Ref<Lumen::WebRequest> HttpFormDataRequest::Execute(const std::string& url, const std::string& method,
                                                    bool noCache) {
  // This changes FormData itself. Executing again replaces the value, as the name is the same, and
  // doesn't pile up a second one.
  if (noCache) FormData.Add("_random_", FileTime());
  if (method == HttpVerbs::Delete) return Lumen::WebRequest::Delete(url);
  if (method == HttpVerbs::Post || method == HttpVerbs::Create || method == HttpVerbs::Put) {
    WWWFormBuilder builder;
    // The form is returned as a copy, so the builder may end with this block.
    const auto request = Lumen::WebRequest::Post(url, FormData.ToWWWForm(&builder));
    request->SetMethod(method);
    return request;
  }
  // A method not named above is sent as GET too.
  return Lumen::WebRequest::Get(WithQuery(url, FormData.ToString()));
}

Ref<Lumen::WebRequest> HttpJsonRequest::Execute(const std::string& url, const std::string& method, bool) {
  // Callers have to check for this null, as InnerRequest does.
  if (method == HttpVerbs::Get) return nullptr;
  return Lumen::WebRequest::Make(method, url, GetData(), MakeRef<Lumen::MemoryDownload>());
}

}  // namespace Veltro
