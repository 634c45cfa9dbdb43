/*
 * Copies server records about the player into the fields of UserBaseObj and tells listeners. The
 * two SetData methods and SetLevel go through ChangeUser, whose event carries the old values,
 * while the portrait setters share TellPortrait, whose event carries none. While events are locked
 * neither helper raises its event at once, but both still call AddUpdatedEvent.
 */
#include "model/player/UserBaseData.h"

#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "core/time/RealTimer.h"
#include "net/messages/Take.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/INFO_COMMANDER.h"
#include "net/proto/INFO_USER.h"

namespace game {

// The event copies the base fields before change() runs, so that a listener can compare prev with
// the new values. Built after change(), it would hold the new ones twice.
template <class Change>
void UserBaseData::ChangeUser(const Change& change) {
    if (LockedDispatchEvent()) {
        change();
    } else {
        const DATA_BASE_INFO_USER event{*this};
        change();
        Raise(event);
    }
    GameEventHandler::Instance().AddUpdatedEvent(DATA_BASE_INFO_USER::ID);
}

void UserBaseData::SetData(const proto::INFO_USER& record) {
    ChangeUser([&] {
        // A record with user id 0 leaves the present identity alone.
        if (record.UserID() != 0) MyObjID = ObjID(EnumCategory::User, 0, record.UserID());
        Take(UserName, record.Name());
        Take(GuildQuitTime, record.GuildQuitTime());
        Take(GuildQuitCount, record.GuildQuitCount());
        Take(GuildInviteJoinTime, record.GuildInviteJoinTime());
        Take(AdvertiseRewardTime, record.AdvertiseRewardTime());
        Take(PresentConditionState, record.PresentConditionState());
        Take(TransCoolTime, record.TransCoolTime());
        Take(UseCustomPortrait, record.UseCustomPortrait());
    });
}
void UserBaseData::SetData(const proto::INFO_COMMANDER& record) {
    ChangeUser([&] {
        Take(PortraitImageID, record.ImageID());
        Take(HeroModelID, record.HeroModelID());
        Take(UserLevel, record.LV());
        Take(CustomPortraitUpdateTime, record.ImageUpdateTime());
    });
}
void UserBaseData::SetLevel(std::int32_t level) {
    // An unchanged level returns here too, so it raises no event.
    if (level == 0 || UserLevel == 0 || level == UserLevel) return;
    ChangeUser([&] { UserLevel = level; });
}

void UserBaseData::TellPortrait() {
    auto& hub = GameEventHandler::Instance();
    if (!LockedDispatchEvent()) hub.InvokeDispatchedEvent(GameEvent::ID::UPDATE_COMMANDER_PORTRAIT);
    hub.AddUpdatedEvent(GameEvent::ID::UPDATE_COMMANDER_PORTRAIT);
}
void UserBaseData::SetPortrait(std::uint64_t imageID) {
    // An id of 0 never replaces the picture already known.
    if (imageID == 0) return;
    PortraitImageID = imageID;
    TellPortrait();
}
void UserBaseData::SetModel(std::uint64_t imageID) {
    if (imageID == 0) return;
    HeroModelID = imageID;
    TellPortrait();
}
void UserBaseData::SetUseCustomPortrait(std::int32_t use) {
    UseCustomPortrait = use;
    TellPortrait();
}
std::uint64_t UserBaseData::GetUsingPortraitID() const {
    // Any value other than 1 selects the hero's picture.
    return UseCustomPortrait == 1 ? PortraitImageID : HeroModelID;
}
std::uint64_t BASE_INFO_EX::GetUserPortrait(const proto::INFO_USER& user) {
    return user.UseCustomPortrait() == 1 ? user.ImageID() : user.HeroModelID();
}

void UserBaseData::SetRankRewardTime(std::uint64_t time) {
    // Stores the new time and compares the old one with it, so repeating the same time raises
    // nothing.
    if (std::exchange(RankRewardTime, time) == time) return;
    Raise(GameEvent::ID::UPDATE_COMMANDER_RECVED_TODAY_SALARY);
}
bool UserBaseData::IsRecvedTodaySalary() const {
    constexpr std::uint64_t kDay = 24 * 60 * 60;
    const auto now = static_cast<std::uint64_t>(Util::ConvertDateTimeToUTCSeconds(RealTimer::Now()));
    // Whole division turns seconds into a day number: 86399 gives day 0 and 86400 gives day 1.
    return RankRewardTime / kDay == now / kDay;
}

void UserBaseData::RefreshData_Ranks(const proto::GS_COMMANDER_RANK_GET_ACK& message) {
    dict_RankInfo.clear();
    // The two lists are read in parallel. If their lengths differ, the map stays empty, since it's
    // already cleared.
    if (message.Rank().size() != message.PromotedTime().size()) return;
    for (std::size_t i = 0; i < message.Rank().size(); ++i) {
        dict_RankInfo[message.Rank()[i]] = message.PromotedTime()[i];
    }
}

}  // namespace game
