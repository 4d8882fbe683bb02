/*
 * Keeps the player's club, her membership in it, her own profile row and the points and rank on
 * display, and changes them as answers and pushes arrive. InitClubs reads club, profile, details
 * and leaderboard in turn; later changes come through Enter, LeaveClub, LoseClub or a push. An
 * answer may arrive after she has changed clubs or another player has come, so the callbacks
 * compare club ids or check the player before they touch this state. A null club_ means that
 * nothing is known yet, while a club without an id means that she is in none.
 */
#include "app/clubs/model/ClubsModel.h"

#include <algorithm>
#include <limits>

#include "app/clubs/IUserFlagsModel.h"
#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "app/clubs/realtime/ILocalFayeModel.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/ITournamentsModel.h"
#include "app/economy/IBonusModel.h"
#include "app/popups/Notifications.h"
#include "backend/realtime/IFayeService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/SamePlayer.h"
#include "backend/transport/ApiException.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/clubs/ValidationErrorContent.h"
#include "contracts/pushes/Updates.h"
#include "core/promises/EndOf.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseChain.h"
#include "framework/app/IPersistentStoreModel.h"
#include "framework/mvp/IAssetsModel.h"
#include "games/assets/TextureLibraries.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Frames.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/facts/DeviceOwner.h"

namespace Veltro {
namespace {

using Lumen::EngineLog;

std::int32_t Shown(std::int64_t number) {
  using Limits = std::numeric_limits<std::int32_t>;
  // Clamps and doesn't wrap: 3,000,000,000 is shown as 2,147,483,647.
  return static_cast<std::int32_t>(std::clamp<std::int64_t>(number, Limits::min(), Limits::max()));
}

std::optional<std::int32_t> IdOf(const Ref<ClubsClient::IClub>& club) {
  // No club and a club without an id give the same empty result, so comparing two results treats
  // both as being in none.
  return club ? club->Id : std::nullopt;
}

Ref<ClubInput> Described(const Text& name, const Text& description,
                         std::optional<ClubsClient::Countries> country,
                         std::optional<Affiliation> affiliation, std::int32_t logoMainId,
                         std::int32_t logoBackgroundId, const Text& logoColour) {
  const auto input = MakeRef<ClubInput>();
  input->Name = name;
  input->Description = description;
  input->Country = country;
  input->Affiliation = affiliation;
  input->LogoMainId = logoMainId;
  input->LogoBackgroundId = logoBackgroundId;
  // The colour is expected without its hash: "FF8800" is sent as "#FF8800".
  input->LogoHex = "#" + logoColour.value_or("");
  return input;
}

// The club is known without it, too.
Ref<Promise<>> CanBeMissing(const Ref<Promise<>>& reading) {
  // The failure ends here as a warning, so the steps that follow in the start still get their
  // turn.
  return EndOf(reading->Fail([](const Failure& why) { EngineLog::Warning(FullText(why)); }));
}

struct AffiliationTexts {
  TranslationKeys Name, Description;
};
const AffiliationTexts& TextsOf(Affiliation affiliation) {
  // Indexed by the enumeration's numeric value, so the entries must keep its order: value 1 gives
  // the tiger's texts.
  static constexpr std::array Texts{AffiliationTexts{TranslationKeys::CLUBS_AFFILIATION_PHOENIX,
                                                     TranslationKeys::CLUBS_AFFILIATION_PHOENIX_BLURB},
                                    AffiliationTexts{TranslationKeys::CLUBS_AFFILIATION_TIGER,
                                                     TranslationKeys::CLUBS_AFFILIATION_TIGER_BLURB},
                                    AffiliationTexts{TranslationKeys::CLUBS_AFFILIATION_DRAGON,
                                                     TranslationKeys::CLUBS_AFFILIATION_DRAGON_BLURB}};
  const auto index = static_cast<std::size_t>(affiliation);
  // Catches a value cast from a number outside the table; a negative one becomes a huge index and
  // is caught too.
  if (index >= Texts.size()) throw ArgumentException(Format("Invalid AffiliationEnum: {0}", index));
  return Texts[index];
}

}  // namespace

TranslationKeys ClubsModel::GetAffiliationTranslationKey(Affiliation affiliationEnum) {
  return TextsOf(affiliationEnum).Name;
}

TranslationKeys ClubsModel::GetAffiliationDescriptionTranslationKey(Affiliation affiliationEnum) {
  return TextsOf(affiliationEnum).Description;
}

void ClubsModel::Initialize() {
  api_.Connect(*this);
  if (const auto pushes = VeltroContext()->Faye()) {
    // Turns the pushed event into the type that the router subscription below listens for.
    pushes->RegisterEventParser<IUserRemovedFromClubUpdate>("member_removed",
                                                            &ToObject<UserRemovedFromClubUpdate>);
  }
  DeviceOwner::Changed.Add(this, &ClubsModel::OnOwnerChanged);
  VeltroContext()->Router()->Subscribe<IUserRemovedFromClubUpdate>(this, &ClubsModel::OnRemovedFromClub);
  Get<IFayeDispatcherModel>()->Subscribe<IIntraGroupTournamentUpdate>(this,
                                                                      &ClubsModel::OnTournamentContribution);
  Get<IClubsFayeModel>()->Connected.Add(this, [this] {
    // What was pushed since the last connection is lost.
    if (std::exchange(wasConnected_, true) && IsInClub()) {
      ReadLeaderboard()->Then(this, [this] {
        SetUserInLeaderboard();
        UpdateClubPlayerPoints();
        // An unknown rank leaves the displayed one as it was.
        if (clubsUserProfile_->UserRank) displayClubPlayerRank_.Set(*clubsUserProfile_->UserRank);
      });
    }
  });
}

// ---- The start

Ref<Promise<>> ClubsModel::InitClubs() {
  LoadLibraries();
  // Kept so that UpdateClubInfo can tell whether the start is over. Only ReadClub may fail the
  // chain; the other readings are wrapped in CanBeMissing. The steps after Do build on each other:
  // SetClubProfile puts the points into the profile, and UpdateClubPlayerPoints shows them.
  return start_ = PromiseChain::Make()
                      ->Chain(this, &ClubsModel::ReadClub)
                      ->Chain(this, [this] { return CanBeMissing(ReadProfile()); })
                      ->Chain(this, [this] { return CanBeMissing(UpdateClubInfo()); })
                      ->Chain(this, [this] { return CanBeMissing(ReadLeaderboard()); })
                      ->Do()
                      ->Then(this, &ClubsModel::SetClubProfile)
                      ->Then(this, &ClubsModel::UpdateClubPlayerPoints)
                      ->Then(this, &ClubsModel::CollectOwedBonus);
}

Ref<Promise<>> ClubsModel::ReadClub() {
  const auto answer = GetClub();
  // Remembers the club at the time of asking. If that was none and she has joined club 7 by the
  // time the answer comes, 7 differs from none and the answer is dropped.
  const auto take = [this, asked = IdOf(club_)](const Ref<IClubObject>& own) {
    if (IdOf(club_) != asked) return;  // the start hasn't waited, and she has joined or left one since
    EngineLog::Information("Setting Club to " + own->Club->ToJson());
    TakeClub(own->Club);
    // Only after TakeClub, because joining the channel is refused while IsInClub() is false.
    if (own->Faye) JoinClubsFayeChannel(own->Faye);
    ClubChanged.Raise();
  };
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), take));
  return OutcomeOf(answer);
}

Ref<Promise<>> ClubsModel::ReadProfile() { return OutcomeOf(Get<IProfileModel>()->RetrieveProfile()); }

Ref<Promise<>> ClubsModel::UpdateClubInfo() {
  // The start reads her profile after her club. Without it, one of them couldn't be read.
  const bool hasStarted = start_ && start_->State() != PromiseState::Pending;
  if (hasStarted && !Get<IProfileModel>()->ProfileInfo()) {
    // Outside a club the missing piece may be the club itself, so the whole start is run again.
    if (!IsInClub()) return InitClubs();
    // Runs beside the club request below; the returned promise doesn't wait for it.
    ReadProfile()->Then(this, &ClubsModel::SetClubProfile)->Then(this, &ClubsModel::UpdateClubPlayerPoints);
  }
  // Nothing to refresh, so no request is made and the caller's chain goes on.
  if (!IsInClub()) return PromiseFactory::CreateFulfilledPromise();
  const auto answer = GetClub();
  // Unlike ReadClub this doesn't raise ClubChanged on a plain refresh. The check on the id comes
  // first, so an answer about an earlier club can't trigger LoseClub for the present one.
  const auto take = [this, asked = IdOf(club_)](const Ref<IClubObject>& own) {
    if (IdOf(club_) != asked) return;         // she has left it since
    if (!IdOf(own->Club)) return LoseClub();  // the push about it never came
    clubInfo_ = own;
    TakeClub(own->Club);
    TakeMembership();
  };
  answer->Then(this, WhileSamePlayer(VeltroContext()->User(), take));
  return OutcomeOf(answer);
}

Ref<Promise<>> ClubsModel::ReadLeaderboard() {
  return Get<ITournamentsModel>()->RetrieveIntraGroupLeaderboard();
}

// The welcome to the first club collects it, unless the app ended before that.
void ClubsModel::CollectOwedBonus() {
  const auto bonuses = Get<IBonusModel>();
  const auto bonus = bonuses->TryGetBonus<IClubParticipationBonus>();
  // Needs a club, a known bonus and one not yet collected, so running the start again doesn't ask
  // for a collected one.
  if (IsInClub() && bonus && !bonus->IsCollected) bonuses->Collect(BonusType::ClubParticipationBonus);
}

// Without their pictures clubs can still be played in.
void ClubsModel::LoadLibraries() {
  const auto assets = Get<Norvik::IAssetsModel>();
  // Flags and logos are two separate attempts, so that one failing doesn't cost the other.
  Lumen::Frames::Attempt(this, [&] { countryFlagLibrary_ = Veltro::CountryFlagLibrary::Load(assets); });
  Lumen::Frames::Attempt(this, [&] { clubLogoLibrary_ = Veltro::ClubLogoLibrary::Load(assets); });
}

// ---- The player in her club

void ClubsModel::TakeClub(const Ref<ClubsClient::IClub>& club) {
  // Stored before the question below, which has to be about the new club. If she is in none, the
  // old channel and membership are dropped with it.
  club_ = club;
  if (IsInClub()) return;
  Get<IClubsFayeModel>()->Service()->SetConfig(nullptr);
  ForgetMembership();
}

// Else the next club would begin with what she was and had in this one.
void ClubsModel::ForgetMembership() {
  Get<ITournamentsModel>()->ForgetLeaderboard();
  // ProfileInfo is kept, as it belongs to the player and not to the club.
  userInClub_ = clubsUserProfile_->UserInClub = nullptr;
  clubsUserProfile_->UserPoints = clubsUserProfile_->UserRank = std::nullopt;
  // This zero also matters to OnTournamentContribution, which takes a rise from 0 as her first
  // points in the club.
  displayClubPlayerPoints_.Set(0);
  displayClubPlayerRank_.Set(0);
}

// Her role may have changed.
void ClubsModel::TakeMembership() {
  // An answer without a member list leaves the known membership alone; a list that doesn't hold
  // her clears it.
  if (club_ && club_->Members) {
    const auto own = std::ranges::find(*club_->Members, club_->CurrentMemberId, &IClubMembers::MemberId);
    userInClub_ = own == club_->Members->end() ? nullptr : *own;
  }
  clubsUserProfile_->UserInClub = userInClub_;
}

void ClubsModel::SetClubProfile() {
  TakeMembership();
  clubsUserProfile_->ProfileInfo = Get<IProfileModel>()->ProfileInfo();
  // Cleared first because SetUserInLeaderboard leaves the old values standing when it finds no row
  // for her.
  clubsUserProfile_->UserPoints = clubsUserProfile_->UserRank = std::nullopt;
  if (userInClub_) SetUserInLeaderboard();
  ClubChanged.Raise();
}

void ClubsModel::SetUserInLeaderboard() {
  const auto tournaments = Get<ITournamentsModel>();
  // Without a leaderboard, her profile or a row of her own, rank and points stay as they are. The
  // displayed values aren't touched here in any case; UpdateClubPlayerPoints shows the points.
  if (!tournaments->IsThereALeaderboard() || !clubsUserProfile_->ProfileInfo) return;
  const auto& rows = *tournaments->Leaderboard()->Instance->Leaderboard;
  const auto own = std::ranges::find(rows, clubsUserProfile_->ProfileInfo->UserId,
                                     &TournamentsClient::ILeaderboardItem::UserId);
  if (own == rows.end()) return;
  clubsUserProfile_->UserRank = (*own)->UserRank;
  // A row without points keeps the earlier ones, whereas the rank is taken over as it comes.
  if ((*own)->UserPoints) clubsUserProfile_->UserPoints = Shown(*(*own)->UserPoints);
}

void ClubsModel::UpdateClubPlayerPoints() {
  // Unknown points leave the display alone and aren't shown as 0.
  if (clubsUserProfile_->UserPoints) displayClubPlayerPoints_.Set(*clubsUserProfile_->UserPoints);
}

void ClubsModel::OnTournamentContribution(const Ref<IIntraGroupTournamentUpdate>& standing) {
  const auto& own = clubsUserProfile_->ProfileInfo;
  // Updates about other members arrive here too and are passed over, as is everything while her
  // own profile is unknown.
  if (!own || own->UserId != standing->UserId) return;
  const std::int32_t points = Shown(standing->Points);
  // Has to be asked before the display is set below. Going from 0 to 25 queues the notification;
  // going on from 25 to 40 doesn't.
  if (points > 0 && displayClubPlayerPoints_.Value() == 0) {
    Get<INotificationsModel>()->Queue(MakeRef<const InitialLeaguePointsNotification>(
        club_, clubLogoLibrary_, Get<ILeaguesModel>()->CurrentDivision()));
  }
  clubsUserProfile_->UserPoints = points;
  clubsUserProfile_->UserRank = standing->Rank;
  displayClubPlayerPoints_.Set(points);
  displayClubPlayerRank_.Set(standing->Rank);
}

bool ClubsModel::IsPlayerAdmin() const {
  return userInClub_ && (userInClub_->Role == Roles::ADMIN || userInClub_->Role == Roles::OWNER);
}

bool ClubsModel::IsCurrentUser(std::optional<std::int64_t> memberId) const {
  // Each side has to be present, so two missing ids don't count as the same member.
  return memberId && club_ && club_->CurrentMemberId && *memberId == *club_->CurrentMemberId;
}

bool ClubsModel::IsCurrentClub(std::optional<std::int64_t> clubId) const {
  // IsInClub() comes first, since it vouches for the id that is read after it.
  return clubId && IsInClub() && *clubId == *club_->Id;
}

// ---- Coming and going

Ref<Promise<Ref<IJoinResponse>>> ClubsModel::JoinClub(std::int32_t clubId) {
  return Enter(api_->ClubsClubIdJoinPost(api_.Token(), clubId));
}

Ref<Promise<Ref<IJoinResponse>>> ClubsModel::CreateClub(const Text& name, const Text& description,
                                                        ClubsClient::Countries country,
                                                        Affiliation affiliation, std::int32_t logoMainId,
                                                        std::int32_t logoBackgroundId,
                                                        const Text& logoColour) {
  return Enter(api_->ClubsPost(
      Described(name, description, country, affiliation, logoMainId, logoBackgroundId, logoColour),
      api_.Token()));
}

// What it gives is fulfilled once the new club's league is known, too.
Ref<Promise<Ref<IJoinResponse>>> ClubsModel::Enter(const Ref<Promise<Ref<IJoinResponse>>>& answer) {
  // Throwing here fails the promise before any state is changed. The later steps can rely on the
  // same player being there and on the club having an id.
  const auto check = [same = SamePlayer(VeltroContext()->User())](const Ref<IJoinResponse>& response) {
    if (!same()) throw Exception("Another player has come since");
    if (!IdOf(response->Club)) throw Exception("The answer names no club");
    return response;
  };
  const auto entered = Following<Ref<IJoinResponse>>(answer, check);
  // Settled apart from the steps below: the league reading fulfils it, and FailLike passes on a
  // failed entry.
  const auto outcome = MakeRef<Promise<Ref<IJoinResponse>>>();
  entered
      ->Then(this,
             [this](const Ref<IJoinResponse>& response) {
               Get<IUserFlagsModel>()->SetUserParticipatedInClubs(true);
               // Clears what belonged to the old club before the new one is stored; the channel is
               // joined after that, as it needs IsInClub().
               ForgetMembership();
               club_ = response->Club;
               if (response->Faye) JoinClubsFayeChannel(response->Faye);
               // Noted on the device so that CheckKickedOut can notice later that she was in a
               // club and is in none now.
               Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue(
                   StoredPreviousClubKey, static_cast<std::int64_t>(*response->Club->Id));
             })
      ->Then(this,
             [this, outcome](const Ref<IJoinResponse>& response) {
               // The caller gets the join response, but only when InitLeagues is done.
               Follow(Get<ILeaguesModel>()->InitLeagues(), outcome, [response] { return response; });
             })
      ->Then(this,
             [this](const Ref<IJoinResponse>&) {
               // Not tied to the outcome: if the flags can't be read, that is logged and the entry
               // still counts.
               Get<IUserFlagsModel>()->InitialiseUserFlags()->Fail([](const Failure& why) {
                 EngineLog::Warning(Format("Failed to read the user's flags: {0}", why->what()));
               });
             })
      ->Then(this, [this](const Ref<IJoinResponse>&) { SetClubProfile(); });
  FailLike(entered, outcome);
  return outcome;
}

Ref<Promise<>> ClubsModel::UpdateClub(const Text& name, const Text& description,
                                      std::optional<ClubsClient::Countries> country,
                                      std::optional<Affiliation> affiliation, std::int32_t logoMainId,
                                      std::int32_t logoBackgroundId, const Text& logoColour) {
  // Only sends the change. club_ keeps its old values until the club is read again, as
  // UpdateClubInfo does.
  return api_->ClubPut(
      Described(name, description, country, affiliation, logoMainId, logoBackgroundId, logoColour),
      api_.Token());
}

Ref<Promise<Ref<IClubObject>>> ClubsModel::LeaveClub() {
  // A promise of its own, because a refused request may still turn out to be a success in
  // CheckRefusedLeave.
  const auto outcome = MakeRef<Promise<Ref<IClubObject>>>();
  const auto answer = api_->ClubLeavePost(api_.Token());
  answer->Then([outcome](const Ref<IClubObject>& left) { outcome->Dispatch(left); });
  answer->Fail(this, [this, outcome](const Failure& why) { CheckRefusedLeave(outcome, why); });
  // Runs for both kinds of success, but not if another player has come since, whose club would be
  // lost instead.
  const auto forget = [this](const Ref<IClubObject>&) {
    Get<IClubsFayeModel>()->Service()->SetConfig(nullptr);
    ResetClubInfo();
  };
  return outcome->Then(this, WhileSamePlayer(VeltroContext()->User(), forget));
}

// If the answer was lost, the call was repeated, and refused to who was out of the club already.
void ClubsModel::CheckRefusedLeave(const Ref<Promise<Ref<IClubObject>>>& outcome, const Failure& why) {
  // Other failures, such as a lost connection, say nothing about membership and are passed on
  // unchanged.
  if (!dynamic_pointer_cast<const Rest::ApiExceptionOf<ValidationError>>(why))
    return outcome->ReportFail(why);
  GetClub()
      ->Then(this,
             [outcome, why](const Ref<IClubObject>& own) {
               // Still in a club, the refusal stands. In none, the leave has worked after all and
               // this answer is given as its result.
               IdOf(own->Club) ? outcome->ReportFail(why) : outcome->Dispatch(own);
             })
      ->Fail(this, [outcome, why](const Failure&) { outcome->ReportFail(why); });
}

void ClubsModel::JoinClubsFayeChannel(const Ref<IFaye>& channel) {
  // Both the channel's name and its URL are needed; an empty name counts as missing.
  const bool hasChannel = !channel->Channel.value_or("").empty() && channel->SecureUrl;
  if (!IsInClub()) EngineLog::Warning("User is not in a Club!");
  if (!hasChannel) EngineLog::Warning("Club has no faye channel!");
  if (!IsInClub() || !hasChannel) return;
  // An attempt, so that trouble with the live channel doesn't undo the entry into the club.
  Lumen::Frames::Attempt(this, [&] { Get<IClubsFayeModel>()->Service()->SetConfig(channel); });
}

void ClubsModel::OnRemovedFromClub(const Ref<IUserRemovedFromClubUpdate>& removal) {
  // She may have seen it already, or be in another one since.
  if (club_ && (!IsInClub() || (removal->Club != 0 && *club_->Id != removal->Club))) return;
  LoseClub();
}

// By the time that is noted, the player may have heard of it and be in another club.
void ClubsModel::LoseClub() {
  constexpr auto Patience = TimeSpan::FromSeconds(5);
  // Waits for the flag, but no longer than five seconds. The id is captured before the wait; if a
  // push and UpdateClubInfo both report the loss, the second finds the club already gone and
  // returns, so she is told once.
  EndOf(Get<IUserFlagsModel>()->SetUserRemovedFromClub(true), Patience)
      ->Then(this, [this, lost = IdOf(club_)] {
        if (IdOf(club_) != lost) return;
        Get<IClubsFayeModel>()->Service()->SetConfig(nullptr);
        // Raised before the reset, so that listeners still find the club she has lost.
        Lumen::Frames::Guard(this, [this] { UserRemovedFromClubNotified.Raise(); });
        ResetClubInfo();
      });
}

void ClubsModel::OnOwnerChanged(const std::string&, const std::string&) {
  Get<IClubsFayeModel>()->Service()->SetConfig(nullptr);
  // The profile belongs to the former owner, so it goes too, which ForgetMembership doesn't do. It
  // is cleared before ResetClubInfo raises ClubChanged.
  clubsUserProfile_->ProfileInfo = nullptr;
  ClearClubSearchCriteria();
  ResetClubInfo();
}

void ClubsModel::ResetClubInfo() {
  // An empty club and not null, since null would mean that the club hasn't been read.
  club_ = MakeRef<ClubsClient::Club>();
  ForgetMembership();
  // Without this, CheckKickedOut would later take a club she left herself for one she was removed
  // from.
  RemoveStoredClubValue();
  ClubChanged.Raise();
}

void ClubsModel::RemoveStoredClubValue() { Get<IPersistentStoreModel>()->RemoveKey(StoredPreviousClubKey); }

bool ClubsModel::CheckKickedOut() {
  // While club_ is null it is too early to judge, and the key stays for a later call.
  if (!club_ || IsInClub() || !Get<IPersistentStoreModel>()->ContainsKey(StoredPreviousClubKey)) return false;
  // Removing the key makes the answer true once for each loss.
  RemoveStoredClubValue();
  return true;
}

// ---- Members, and other clubs

void ClubsModel::SetOrderedClubMembers(const List<Ref<TournamentsClient::ILeaderboardItem>>& leaderboard) {
  const List<Ref<IClubMembers>> members = club_ && club_->Members ? club_->Members : EmptyList();
  const List<Ref<TournamentsClient::ILeaderboardItem>> rows = leaderboard ? leaderboard : EmptyList();
  std::vector<Ref<IClubMembers>> ordered;
  // Members on the leaderboard come first and in its order, the others after them in the club's
  // order: rows for users 3 and 1 with members 1, 2, 3 give 3, 1, 2. Rows of users who aren't
  // members are skipped.
  for (const auto& row : *rows) {
    const auto member = std::ranges::find(*members, row->UserId, &IClubMembers::UserId);
    if (member != members->end()) ordered.push_back(*member);
  }
  std::ranges::copy_if(*members, std::back_inserter(ordered), [&](const auto& member) {
    return std::ranges::find(*rows, member->UserId, &TournamentsClient::ILeaderboardItem::UserId) ==
           rows->end();
  });
  std::vector<std::int32_t> ids;
  for (const auto& member : ordered) {
    // A member without a user id stays in the list of members but has no id to ask a profile for,
    // so the two lists can differ in length and mustn't be matched by index.
    if (member->UserId) ids.push_back(*member->UserId);
  }
  orderedClubMembers_ = MakeList(std::move(ordered));
  orderedClubMembersIds_ = MakeList(std::move(ids));
}

void ClubsModel::AddUserProfile(const Ref<IClubsUserProfile>& profile) {
  // Works on a copy and replaces the list, so whoever holds the earlier one doesn't see it change
  // underfoot.
  auto profiles = *clubUserProfiles_;
  profiles.push_back(profile);
  clubUserProfiles_ = MakeList(std::move(profiles));
}

// Only public ones are found.
Ref<Promise<Ref<ClubsClient::IClubs>>> ClubsModel::FindClubs(std::optional<ClubsClient::Countries> country,
                                                             const Text& name,
                                                             std::optional<Affiliation> affiliation,
                                                             const List<std::int32_t>& clubIds) {
  return api_->ClubsGet(api_.Token(), country, affiliation, name, clubIds,
                        ClubsApiTypes::RestrictionEnum::PUBLIC);
}

Ref<Promise<>> ClubsModel::RemoveClubMember(const List<std::int32_t>& memberIds) {
  const auto body = MakeRef<RemoveMemberBody>();
  body->MemberIds = memberIds;
  // Only sends the request; the members held in club_ stay the same until the club is read again.
  return api_->ClubRemoveMembersPost(body, api_.Token());
}

void ClubsModel::SetClubSearchCriteria(const Text& name, const Text& country) {
  searchName_ = name;
  searchCountry_ = country;
}

bool ClubsModel::GetClubSearchCriteria(Text& name, Text& country) const {
  // Both are written even when the result is false, so the caller's former values are gone either
  // way. One criterion that isn't empty is enough for true.
  name = searchName_;
  country = searchCountry_;
  return !name.value_or("").empty() || !country.value_or("").empty();
}

}  // namespace Veltro
