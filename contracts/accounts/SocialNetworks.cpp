/*
 * Reads and writes the settings for signing in to Apple, Google and Facebook, the player's
 * accounts there, and the answers to connecting and migrating. Settings, details and the connect
 * answer all use the keys "apple", "google" and "facebook", each of which may be absent. Write
 * puts the Apple code and the Google token into its JSON, so that output is as secret as the
 * records. The player in an answer is read but not written.
 */
#include "contracts/accounts/SocialNetworks.h"

#include "contracts/registry/Registry.h"

namespace Veltro {
namespace {

// Used by both answers. Without a "user" key the reference is left as it was, which is null in a
// fresh record. The player is made by the Manufactory from the interface name and not by Nested.
void ReadPlayer(const JsonValue& json, Ref<IPlayer>& player) {
  if (const auto user = json.Find("user")) player = Manufactory::CreateFrom<IPlayer>(*user);
}

}  // namespace

void AppleConfiguration::Read(const JsonValue& json) { NonNull(json, "app_id", AppId); }

void AppleConfiguration::Write(JsonWriter& json) const { WriteOptional(json, "app_id", AppId); }

void GoogleConfiguration::Read(const JsonValue& json) { NonNull(json, "client_id", ClientId); }

void GoogleConfiguration::Write(JsonWriter& json) const { WriteOptional(json, "client_id", ClientId); }

void FacebookConfiguration::Read(const JsonValue& json) {
  NonNull(json, "app_id", AppId);
  // The items are plain strings and not records, so JsonValue::AsString reads each one in place of
  // a Read method.
  EachItemBy(json, "permissions", Permissions, &JsonValue::AsString, Absent::AlsoNull);
}

void FacebookConfiguration::Write(JsonWriter& json) const {
  WriteOptional(json, "app_id", AppId);
  // Has to come before the list is dereferenced. It also keeps two cases apart: no list writes no
  // key at all, while an empty list writes "permissions" with an empty array.
  if (!Permissions) return;
  json.Key("permissions").BeginArray();
  for (const std::string& permission : *Permissions) json.Value(permission);
  json.EndArray();
}

// No part is spared here, unlike in AccountInfo::Read: a network whose settings can't be read
// fails the whole record.
void NetworkConfigs::Read(const JsonValue& json) {
  Nested<AppleConfiguration>(json, "apple", Apple, Absent::AlsoNull);
  Nested<GoogleConfiguration>(json, "google", Google, Absent::AlsoNull);
  Nested<FacebookConfiguration>(json, "facebook", Facebook, Absent::AlsoNull);
}

void NetworkConfigs::Write(JsonWriter& json) const {
  WriteOptional(json, "apple", Apple);
  WriteOptional(json, "google", Google);
  WriteOptional(json, "facebook", Facebook);
}

// The id and the code are read by Optional, the name and the email by NonNull. Write follows the
// same split, so a field that moves from one kind to the other should change in both methods.
void AppleDetails::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  NonNull(json, "name", Name);
  NonNull(json, "email", Email);
  Optional(json, "authorisation_code", AuthorisationCode);
}

void AppleDetails::Write(JsonWriter& json) const {
  // The key is written even when there is no id, and the same goes for the code below; the name
  // and the email go through WriteOptional.
  json.Key("id").Value(Id);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "email", Email);
  json.Key("authorisation_code").Value(AuthorisationCode);
}

void GoogleDetails::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  NonNull(json, "name", Name);
  NonNull(json, "email", Email);
  // The token takes the place that the authorisation code has for Apple, and its key is likewise
  // written in every case.
  Optional(json, "id_token", IdToken);
  NonNull(json, "photo_url", PhotoUrl);
}

void GoogleDetails::Write(JsonWriter& json) const {
  json.Key("id").Value(Id);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "email", Email);
  json.Key("id_token").Value(IdToken);
  WriteOptional(json, "photo_url", PhotoUrl);
}

// Every field is optional, even the id, so a user of these details can't count on any of them.
// Timezone is the one number among the texts.
void FacebookDetails::Read(const JsonValue& json) {
  NonNull(json, "id", Id);
  NonNull(json, "first_name", FirstName);
  NonNull(json, "last_name", LastName);
  NonNull(json, "name", Name);
  NonNull(json, "email", Email);
  NonNull(json, "gender", Gender);
  NonNull(json, "locale", Locale);
  NonNull(json, "country", Country);
  NonNull(json, "state", State);
  NonNull(json, "city", City);
  NonNull(json, "birthday", Birthday);
  NonNull(json, "photo", Photo);
  NonNull(json, "currency", Currency);
  NonNull(json, "timezone", Timezone);
  NonNull(json, "tracking_mode", TrackingMode);
}

void FacebookDetails::Write(JsonWriter& json) const {
  WriteOptional(json, "id", Id);
  WriteOptional(json, "first_name", FirstName);
  WriteOptional(json, "last_name", LastName);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "email", Email);
  WriteOptional(json, "gender", Gender);
  WriteOptional(json, "locale", Locale);
  WriteOptional(json, "country", Country);
  WriteOptional(json, "state", State);
  WriteOptional(json, "city", City);
  WriteOptional(json, "birthday", Birthday);
  WriteOptional(json, "photo", Photo);
  WriteOptional(json, "currency", Currency);
  WriteOptional(json, "timezone", Timezone);
  WriteOptional(json, "tracking_mode", TrackingMode);
}

// The counterpart of NetworkConfigs with the same three keys: that one holds how to sign in, this
// one who is signed in.
void NetworkDetails::Read(const JsonValue& json) {
  Nested<AppleDetails>(json, "apple", Apple, Absent::AlsoNull);
  Nested<GoogleDetails>(json, "google", Google, Absent::AlsoNull);
  Nested<FacebookDetails>(json, "facebook", Facebook, Absent::AlsoNull);
}

void NetworkDetails::Write(JsonWriter& json) const {
  WriteOptional(json, "apple", Apple);
  WriteOptional(json, "google", Google);
  WriteOptional(json, "facebook", Facebook);
}

void NetworkDetail::Read(const JsonValue& json) {
  NonNull(json, "network", Network);
  NonNull(json, "name", Name);
  NonNull(json, "image", Image);
  // Has three states: true, false and not said. Code that tests only for a value would take a
  // disabled network for an enabled one.
  NonNull(json, "enabled", Enabled);
}

void NetworkDetail::Write(JsonWriter& json) const {
  WriteOptional(json, "network", Network);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "image", Image);
  WriteOptional(json, "enabled", Enabled);
}

void NetworkList::Read(const JsonValue& json) {
  EachItem<NetworkDetail>(json, "networks", Networks, Absent::AlsoNull);
}

void NetworkList::Write(JsonWriter& json) const { WriteOptional(json, "networks", Networks); }

// The amount is optional, so a bonus of 0 differs from a bonus without an amount.
void SocialAccounts::Bonus::Read(const JsonValue& json) { NonNull(json, "amount", Amount); }

void SocialAccounts::Bonus::Write(JsonWriter& json) const { WriteOptional(json, "amount", Amount); }

void ConnectResponse::Read(const JsonValue& json) {
  // The one field that must be there: "added" gives ADDED and "conflict" gives CONFLICT.
  Required(json, "connection_status", ConnectionStatus, ConnectionStatusConverter);
  Nested<AppleDetails>(json, "apple", Apple, Absent::AlsoNull);
  Nested<GoogleDetails>(json, "google", Google, Absent::AlsoNull);
  Nested<FacebookDetails>(json, "facebook", Facebook, Absent::AlsoNull);
  Nested<SocialAccounts::Bonus>(json, "bonus", Bonus, Absent::AlsoNull);
  ReadPlayer(json, User);
  // The accounts keep their own rules. One with an unreadable club is still read, with Club
  // absent, but one without its id or user summary fails, and the whole answer fails with it.
  Nested<AccountInfo>(json, "current_account_info", CurrentAccountInfo, Absent::AlsoNull);
  Nested<AccountInfo>(json, "other_account_info", OtherAccountInfo, Absent::AlsoNull);
}

// User is left out, so an answer that is written and read again has no player. The rest goes out
// under the keys that Read uses, with the status as its text and not as a number.
void ConnectResponse::Write(JsonWriter& json) const {
  json.Key("connection_status").Value(ConnectionStatusConverter.ToString(ConnectionStatus));
  WriteOptional(json, "apple", Apple);
  WriteOptional(json, "google", Google);
  WriteOptional(json, "facebook", Facebook);
  WriteOptional(json, "bonus", Bonus);
  WriteOptional(json, "current_account_info", CurrentAccountInfo);
  WriteOptional(json, "other_account_info", OtherAccountInfo);
}

// A shorter form of ConnectResponse: the status, the bonus and the player are read in the same
// way, but no network details or accounts come with them.
void MigrationResponse::Read(const JsonValue& json) {
  Required(json, "connection_status", ConnectionStatus, ConnectionStatusConverter);
  Nested<SocialAccounts::Bonus>(json, "bonus", Bonus, Absent::AlsoNull);
  ReadPlayer(json, User);
}

// Leaves the player out, as ConnectResponse::Write does.
void MigrationResponse::Write(JsonWriter& json) const {
  json.Key("connection_status").Value(ConnectionStatusConverter.ToString(ConnectionStatus));
  WriteOptional(json, "bonus", Bonus);
}

}  // namespace Veltro
