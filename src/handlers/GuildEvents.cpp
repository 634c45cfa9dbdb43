// The guild's festival, its defence against invaders, and its raids.
#include "core/GameFlow.h"
#include "core/QDebug.h"
#include "core/events/Raise.h"
#include "core/text/JsonRecord.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "platform/shop/PaymentManager.h"
#include "ui/messages/ToastMessage.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewGuildBuilding.h"

namespace game {

// The festival

template <class Slots>
static void SetSlots(const Slots& slots) {
    // The four mission handlers below all end here. They differ only in where the slots come from;
    // storing them and telling of the change is the same.
    auto& board = MyGuild::GuildFestivalContainer();
    board.Upsert(slots);
    DATA_BASE_INFO_GUILD_FESTIVAL_MISSION changed;
    // Must follow the upsert directly, since it reads back which slots that call has handled.
    for (const std::int64_t slot : board.LastHandledObjIDs()) {
        // The event keeps slot numbers in 16 bits, so they must not exceed 32767: slot 3 stays 3,
        // but 70000 would turn into 4464.
        changed.slotNumbers.push_back(static_cast<std::int16_t>(slot));
    }
    // Raised even if no slot was handled, so listeners must cope with an empty list.
    Raise(changed);
}
void OnRecvHandle::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK(const proto::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK& message) {
    SetSlots(message.Mission());
}
void OnRecvHandle::GS_GUILD_FESTIVAL_MISSION_ABANDON_ACK(const proto::GS_GUILD_FESTIVAL_MISSION_ABANDON_ACK& message) {
    SetSlots(message.Mission());
}
void OnRecvHandle::GS_GUILD_FESTIVAL_MISSION_REMOVE_ACK(const proto::GS_GUILD_FESTIVAL_MISSION_REMOVE_ACK& message) {
    // Nothing is erased here: the mission sent with the reply is upserted, and its slot is
    // announced like any other changed slot.
    SetSlots(message.Mission());
}
void OnRecvHandle::GS_GUILD_FESTIVAL_MISSION_NFY(const proto::GS_GUILD_FESTIVAL_MISSION_NFY& message) {
    SetSlots(message.FestivalMission());
}
void OnRecvHandle::GS_GUILD_FESTIVAL_NFY(const proto::GS_GUILD_FESTIVAL_NFY& message) {
    auto& festival = MyGuild::GuildFestivalContainer();
    // This message starts the board anew. Clearing comes first, so that missions it doesn't list
    // don't linger; done later, it would throw away what was just set.
    festival.Clear();
    festival.SetState(message.Base());
    festival.Upsert(message.FestivalMission());
}
void OnRecvHandle::GS_GUILD_FESTIVAL_BASE_NFY(const proto::GS_GUILD_FESTIVAL_BASE_NFY& message) {
    // Changes the state alone and leaves the missions as they are, then tells listeners, who can
    // read the new state at once.
    MyGuild::GuildFestivalContainer().SetState(message.Base());
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_FESTIVAL_BASE);
}
void OnRecvHandle::GS_GUILD_FESTIVAL_ASSET_NFY(const proto::GS_GUILD_FESTIVAL_ASSET_NFY& message) {
    Store(message.Assets());
}
void OnRecvHandle::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_ACK(const proto::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_ACK& message) {
    Store(message.Asset());
    // No coin balance is read from this reply, so it is asked for separately.
    PaymentManager::RequestCurCoin();
}
void OnRecvHandle::GS_GUILD_FESTIVAL_RANK_REWARD_ACK(const proto::GS_GUILD_FESTIVAL_RANK_REWARD_ACK& message) {
    MyGuild::GuildMemberContainer().Upsert(message.Member());
    // The inner braces make a list of one reward, because the event holds a list; the handler for
    // all rewards fills the same event with several.
    Raise(DATA_BASE_INFO_GUILD_FESTIVAL_RANK_REWARD{message.Rank(), {message.Reward()}});
}
void OnRecvHandle::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_ACK(const proto::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_ACK* message,
                                                         const IPACKET_ERROR* error) {
    // The log reads the error's code, so this line relies on ShowErrorMsg returning true only when
    // there is an error.
    if (NetErrorHelper::ShowErrorMsg(error)) return QDebug::LogError("Error Code : {0}", error->code);
    // There may be neither an error nor a message, so the pointer needs its own check before it is
    // used below.
    if (!message) return;
    MyGuild::GuildMemberContainer().Upsert(message->Member());
    PaymentManager::RequestCurCoin();
    Raise(DATA_BASE_INFO_GUILD_FESTIVAL_RANK_REWARD{message->Rank(), Taken<std::vector<ObjID>>(message->Reward())});
}
void OnRecvHandle::GS_GUILD_FESTIVAL_USER_POINT_REWARD_ACK(
    const proto::GS_GUILD_FESTIVAL_USER_POINT_REWARD_ACK& message) {
    const auto* const reward = message.PointReward();
    User::GuildFestivalPointRewardContainer().Upsert(reward);
    Store(message.Customizing());
    // The reward is optional. Without it the customizing data above is still stored, but there is
    // no kind to put into the event, so none is raised.
    if (reward) Raise(UI_GUILD_FESTIVAL_POINT_REWARD{reward->RewardKIND()});
}

// Invaders

void OnRecvHandle::GS_GUILD_INVADER_EVENT_NFY(const proto::GS_GUILD_INVADER_EVENT_NFY& message) {
    MyGuild::GuildInvaderEventContainer().Upsert(message.InvaderEvent());
}
void OnRecvHandle::GS_GUILD_INVADER_EVENT_SEASON_NFY(const proto::GS_GUILD_INVADER_EVENT_SEASON_NFY& message) {
    // The season goes into the same container as the events themselves.
    MyGuild::GuildInvaderEventContainer().Upsert(message.InvaderEventSeason());
}
void OnRecvHandle::GS_GUILD_INVADER_EVENT_REWARD_ACK(const proto::GS_GUILD_INVADER_EVENT_REWARD_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
}

struct MissingMembers {  // the server's reason why a defence can't start
    std::int64_t Count = 0, LV = 0;
    JSON_RECORD(Count, LV)
};
void OnRecvHandle::GS_GUILD_INVADER_EVENT_START_ACK(const proto::GS_GUILD_INVADER_EVENT_START_ACK* message,
                                                    const IPACKET_ERROR* error) {
    constexpr proto::Error kTooFew{18212};
    // The description is read only after the code has matched, which relies on Is being false for
    // a null error. Any other error, or an empty description, leaves this without a value and
    // falls through to the general message.
    const auto missing =
        Is(error, kTooFew) && !error->desc.empty() ? Util::JsonToObject<MissingMembers>(error->desc) : std::nullopt;
    if (missing) {
        // The text takes the level first and the number of members second, the reverse of the
        // struct: a Count of 5 and an LV of 10 are passed as 10, 5.
        ToastMessage::Show(
            Util::TextFormat("E_GUILD_INVADER_EVENT_START_MEMBER_REQUIREMENTS_NUM", missing->LV, missing->Count));
        // Leaves before ShowErrorMsg, or the player would be told of the same error twice.
        return;
    }
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    MyGuild::GuildInvaderEventContainer().Upsert(message->InvaderEvent());
}

static void Announce(std::string_view titleKey, std::string_view textKey) {
    ToastMessage::ShowSiegeWar(Util::Text(titleKey), Util::Text(textKey), true);
}
static void TellRound(const proto::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY& message) {
    // The row is needed for its UIRank: that is the number the player reads, not the kind sent by
    // the server.
    const auto* const round = COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetRANK(message.RoundKIND());
    // Only the results 1 and 2 have a text. Without this check a 0 or a 3 would be shown with the
    // text for 2, because the choice below asks only whether the result is 1.
    if (!round || message.RoundResult() < 1 || message.RoundResult() > 2) return;
    ToastMessage::Show(Util::TextFormat(
        message.RoundResult() == 1 ? "COMMON_MESSAGE_NPCDEFENCE_RESULT_1" : "COMMON_MESSAGE_NPCDEFENCE_RESULT_2",
        round->UIRank));
}
static void TellDefense(const proto::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY& message) {
    using enum EnumGuildInvaderEventNoticeType;
    // The number is cast as it comes, so a notice type unknown to this client ends in the default
    // case and shows nothing.
    switch (static_cast<EnumGuildInvaderEventNoticeType>(message.NoticeType())) {
        case EventStart:
            return Announce("COMMON_MESSAGE_NPCDEFENCE_START_1", "COMMON_MESSAGE_NPCDEFENCE_START_2");
        case RoundResult:
            return TellRound(message);
        case RoundBattleLose: {
            // The message has only the member's ID, so the name comes from the member list. If he
            // isn't in it, there is no toast.
            const auto member = MyGuild::GuildMemberContainer().GetData(static_cast<std::uint64_t>(message.UserID()));
            if (member) {
                ToastMessage::Show(Util::TextFormat("COMMON_MESSAGE_NPCDEFENCE_RESULT_DEFEAT",
                                                    Util::MakeTextNameTagOnly(member->Name)));
            }
            return;
        }
        case EventEnd:
            ToastMessage::Show(Util::Text("COMMON_MESSAGE_NPCDEFENCE_END"));
            return;
        // Going up a tier is also an end of the event, so the player gets the usual closing text
        // first and the news of the tier after it.
        case EventEndTierUp:
            ToastMessage::Show(Util::Text("COMMON_MESSAGE_NPCDEFENCE_END"));
            ToastMessage::Show(Util::Text("GUILD_UI_NPCDEFENCE_MESSAGE_TIER_UP"));
            return;
        default:
            return;
    }
}
void OnRecvHandle::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY(
    const proto::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY& message) {
    // The kind is part of the event's ID and is taken out of it here. It decides whether the
    // message belongs to a defence or to a raid.
    const auto kind =
        static_cast<EnumGuildInvaderEventKind>(ObjID::GetKIND(static_cast<std::uint64_t>(message.EventID())));
    if (kind == EnumGuildInvaderEventKind::Defense) return TellDefense(message);
    const auto notice = static_cast<EnumGuildInvaderEventNoticeType>(message.NoticeType());
    // A raid is announced only when it starts. Its other notices are dropped, while a defence has
    // texts for its rounds and its end too.
    if (kind == EnumGuildInvaderEventKind::Raid && notice == EnumGuildInvaderEventNoticeType::EventStart) {
        Announce("GUILD_RAID_START_TOAST_TITLE", "GUILD_RAID_START_TOAST_DESC");
    }
}

// The raid device shows that it summons monsters, and each monster shows how it arrives.
void OnRecvHandle::GS_GUILD_RAID_SUMMON_NFY(const proto::GS_GUILD_RAID_SUMMON_NFY& message) {
    // In any other stage the whole message is dropped: no effect is played and the summons aren't
    // recorded either.
    if (!GameFlow::IsAt(StageType::StageField)) return;
    for (const ObjID& id : MyGuild::GuildBuildingContainer().GetCollectionByKIND(EnumGuildBuildingKind::RaidDevice)) {
        // A device in the guild's data may have no object on the field. The cast gives null for a
        // null pointer as well as for an object of another type, so the one check below covers
        // both.
        auto* const device = dynamic_cast<WOFViewGuildBuilding*>(WFieldObjContainer::FindFieldObject(id));
        if (device) device->PlaySummonEffect();
    }
    // The end time comes in UTC seconds and is converted before it is handed over together with
    // the monsters.
    MyGuild::GuildInvaderEventContainer().SetRaidSummons(Taken<std::vector<ObjID>>(message.MonsterID()),
                                                         Util::ConvertUTCSecondsToDateTime(message.EndTime()));
}

}  // namespace game
