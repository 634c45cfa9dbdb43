// Sieges: guilds fight over cities and their towers.
#include "core/content/ObjIDAnalyzer.h"
#include "core/events/Raise.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/shown/CityText.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "events/jobs/BattleJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/field/SiegeWarRelayContainer.h"
#include "model/guild/GuildSiegeWarReservationContainer.h"
#include "model/guild/MyGuild.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_FIELD.h"
#include "ui/field/GUI_OccupationSelectPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

// Reservations. Each answer lists all that the guild has.

template <class Answer>
static void SetReservations(const Answer* message, const IPACKET_ERROR* error) {
    // The error may be null, so its text is read only behind the check. A reported error or a null
    // message leaves the old reservations as they are.
    if (NetErrorHelper::ShowErrorMsg(error, error ? error->desc : "") || !message) return;
    auto& reservations = MyGuild::GuildSiegeWarReservationContainer();
    // A cancelled reservation is simply missing from the answer, and Upsert alone would leave it
    // in the container. An empty list therefore ends with no reservations at all.
    reservations.Clear();
    reservations.Upsert(message->ReservationList());
}
// The three handlers that call SetReservations differ only in the type of their message. The
// template asks nothing of that type but ReservationList().
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_RESERVE_ACK(const proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_ACK* message,
                                                      const IPACKET_ERROR* error) {
    SetReservations(message, error);
}
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_CANCEL_ACK(const proto::GS_FIELD_CITY_SIEGEWAR_CANCEL_ACK* message,
                                                     const IPACKET_ERROR* error) {
    SetReservations(message, error);
}
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_RESERVE_NFY(const proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_NFY* message,
                                                      const IPACKET_ERROR* error) {
    SetReservations(message, error);
}
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_RESERVE_SCHEDULE_NFY(
    const proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_SCHEDULE_NFY& message) {
    // The schedule shares the container with the reservations but is set apart from them. It goes
    // in before the event, so that a listener who reads it finds the new one.
    MyGuild::GuildSiegeWarReservationContainer().SetSchedule(message.SiegeWarReserveSchedule());
    Raise(GameEvent::ID::DATA_BASE_INFO_GUILD_SIEGEWAR_RESERVE_SCHEDULE);
}
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_ACK(
    const proto::GS_FIELD_CITY_SIEGEWAR_RESERVE_NEWMARK_ACK& message) {
    Store(message.NewMark());
    Raise(GameEvent::ID::UI_NEWMARK_SIEGEWAR_RESERVATION);
}

// The course of sieges

static const IQDTCity* CityOf(std::int64_t kind) {
    // Callers test the result for null, since without a row there is no city name to show.
    return QdtManager::GetQDTCity<IQDTCity>(kind);
}
static std::string LabelOf(const proto::INFO_SEIZE_INFO& guild) {
    // All toasts here that name a guild get their label from this function, so a guild looks the
    // same in each.
    return Util::MakeNameTagText("", Taken<std::string>(guild.GuildNick()), Taken<std::string>(guild.GuildName()));
}
static bool IsMyGuild(const proto::INFO_SEIZE_INFO& guild) {
    // Exists() is asked first. Otherwise an unset GuildID of a player without a guild could equal
    // an unset one in the message, and he would pass for a member.
    return MyGuild::Exists() && ObjID(guild.GuildID()) == User::Instance().GuildID;
}

void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_RELAY_NFY(const proto::GS_FIELD_CITY_SIEGEWAR_RELAY_NFY& message) {
    auto& relays = Global::SiegeWarRelayContainer();
    // The whole list is set with the container's events held, so that windows hear of one change
    // and not of each relay.
    relays.LockGameEvent([&] { relays.Set(message.RelayInfos()); });
}

static void TellOfInvasion(std::int64_t cityKind, bool invadersWon) {
    const auto& match = ServerInvasionManager::Instance().MatchInfo;
    // The server named is the winner's. With home 12 and away 30, a victory of the invaders names
    // 30 and a successful defence names 12. Without match info the number is 0, and the toast
    // still appears.
    const int server = !match ? 0 : invadersWon ? match->nAwayServerID : match->nHomeServerID;
    const IQDTCity* const city = CityOf(cityKind);
    // A city without a row only leaves its name blank here. The guild toasts below are dropped in
    // that case.
    ToastMessage::ShowSiegeWar(Util::TextFormat(invadersWon ? "COMMON_SERVER_INVASION_TOAST_SIEGE_OFFENCE_VICTORY"
                                                            : "COMMON_SERVER_INVASION_TOAST_SIEGE_DEFENSE_VICTORY",
                                                server, city ? Util::Text(city->GetNameKey()) : ""),
                               " ", true);
}
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_INFO_NFY(const proto::GS_FIELD_CITY_SIEGEWAR_INFO_NFY& message) {
    User::CityRewardContainer().ForgetRequestCondition();  // the city may have a reward for other players now
    const auto* const winner = message.SeizeInfo();
    // Without a winner there is nothing to tell, but the request condition has already been
    // forgotten by then. That step must stay above this return.
    if (!winner) return;
    // This test has to come before the one for the own guild. During an invasion the result is
    // told by server, so even members of the winning guild get this toast and no SiegeWarWin job.
    if (ServerInvasionManager::Instance().InProgressInvasion()) {
        // A CityStatus of 1 counts as a victory of the invaders, and every other value as one of
        // the defenders.
        return TellOfInvasion(message.CityKind(), message.CityStatus() == 1);
    }
    if (IsMyGuild(*winner)) {
        // The player's own victory is queued as a job instead of a toast. It needs no table row,
        // so it comes before the city lookup and can't be lost to a missing row.
        return SubSequentJobManager::Push(SubSequentJob_SiegeWarWin{winner->GameObjID(), message.CalledWin()});
    }
    const IQDTCity* const city = CityOf(message.CityKind());
    if (!city) return;
    // The two texts take different values: the first takes grade, city name and guild, the second
    // a joined grade and name and then the guild. Their number and order must fit the placeholders
    // of the text.
    ToastMessage::Show(
        message.CalledWin()
            ? Util::TextFormat("COMMON_OCCUPATION_FIRST_COLD_GAME_NOTICE", Util::TextCityGrade(*city),
                               Util::Text(city->GetNameKey()), LabelOf(*winner))
            : Util::TextFormat("COMMON_UI_OCCUPATION_END", Util::TextCityGradeName(*city), LabelOf(*winner)));
}
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_CITY_NFY(
    const proto::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_CITY_NFY& message) {
    const auto* const guild = message.OccupyInfo();
    const IQDTCity* const city = CityOf(message.CityKind());
    if (!guild || !city) return;
    const std::string label = LabelOf(*guild), name = Util::TextCityGradeName(*city);
    // Only the text for a first occupation has a third value, the points from COMMON_SIEGE_INFO. A
    // change of owner names just the guild and the city.
    ToastMessage::Show(message.FirstSeize() ? Util::TextFormat("COMMON_OCCUPATION_FIRST_OCCP_POINT_NOTICE", label, name,
                                                               COMMON_SIEGE_INFO::OCCUPATION_POINT_FIRST_OCCUPY)
                                            : Util::TextFormat("CITY_OWNER_CHANGE_NOTICE", label, name));
}

// Towers

void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_TOWER_NFY(
    const proto::GS_FIELD_CITY_SIEGEWAR_OCCUPATION_TOWER_NFY& message) {
    const auto* const guild = message.OccupyInfo();
    if (!guild) return;
    if (IsMyGuild(*guild)) {
        // Within the own guild, only the player whose id is LeaderID gets the popup to choose. The
        // other members get a toast.
        if (ObjID(message.LeaderID()) == User::ObjID()) {
            // The cast to void drops what Open returns, so that a handler without a result can
            // return in the same statement.
            return void(Open<GUI_OccupationSelectPopup>({.tower = guild->GameObjID()}));
        }
        ToastMessage::Show(Util::Text("COMMON_UI_OCCUPATION_TOWER_OCCUP_NOTICE_OWN_GUILD"));
        return;
    }
    // GameObjID of the occupying record is the tower itself, as the popup above takes it too. Its
    // KIND is the key of the table row that holds the name.
    const auto* const tower =
        QdtManager::GetQDTTower<IQDTTower>(static_cast<std::int64_t>(ObjID(guild->GameObjID()).KIND()));
    if (!tower) return;
    ToastMessage::Show(
        Util::TextFormat("COMMON_UI_OCCUPATION_TOWER_OCCUP_NOTICE", LabelOf(*guild), Util::Text(tower->GetNameKey())));
}
void OnRecvHandle::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_NFY(
    const proto::GS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_NFY& message) {
    const auto skill = static_cast<EnumCityTowerSkill>(message.UseSkill());
    // A value that is neither Attack nor Defence matches no branch and shows nothing.
    if (skill == EnumCityTowerSkill::Attack) {
        ToastMessage::Show(Util::Text("COMMON_OCCUPATION_TOWER_ATTACK_NOTICE"));
    } else if (skill == EnumCityTowerSkill::Defence) {
        ToastMessage::Show(Util::Text("COMMON_OCCUPATION_TOWER_DEFENCE_NOTICE"));
    }
}

// Rewards

void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK(
    const proto::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK& message) {
    User::CityRewardContainer().Refresh(message.Infos());
    // The condition set here, with the time of the next daily reset, is the one that
    // GS_FIELD_CITY_SIEGEWAR_INFO_NFY forgets when the state of a city changes.
    User::CityRewardContainer().SetRequestCondition_DailyReward(message.NextDailyResetRealTime());
}
void OnRecvHandle::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK(
    const proto::GS_FIELD_CITY_SIEGEWAR_DAILY_REWARD_ACK& message) {
    // The reward is stored before the city is looked up. If the row is missing, only the display
    // is skipped and the player still has his items.
    Store(message.Asset(), message.Item(), message.NewMark());
    User::CityRewardContainer().Update(message.RewardInfo());
    const IQDTCity* const city = CityOf(static_cast<std::int64_t>(ObjID(message.CityID()).KIND()));
    if (!city) return;
    std::vector<ObjID> rewards;
    for (const auto& item : message.Item()) {
        const ObjID id(item.ItemID());
        if (id.IsEmpty()) continue;
        // The amount shown comes from the city's daily reward in the table, not from the item
        // record. If the entry for this ContentID has a Value1 of 5, the display gets 5; without
        // an entry it gets 1.
        const ObjID daily = ObjIDAnalyzer::FindInElements(city->GetDailyReward(), id.ContentID());
        rewards.push_back(ObjID(id.ContentID(), daily.IsEmpty() ? 1 : daily.Value1()));
    }
    GUI_RewardItemDirector::ReserveResourceDirector(std::move(rewards));
}

// A guild without players has ended. All its buildings go with it.
void OnRecvHandle::GS_FIELD_AIGUILD_UPDATE_NFY(const proto::GS_FIELD_AIGUILD_UPDATE_NFY& message) {
    // The ids are collected first, so that the loop doesn't walk over objects while Modify and
    // Remove change the container.
    std::vector<ObjID> all;
    for (const auto& object : Field::FieldObjectContainer().GetCollectionByGuildID(message.GuildID())) {
        all.push_back(object->MyObjID);
    }
    auto& objects = Field::FieldObjectContainer();
    // The status must be set before Remove, because afterwards the objects can't be reached by
    // their ids. Objects other than FODGuildBuilding are removed without such a mark.
    objects.Modify(all, [](FieldObjectData& object) {
        if (auto* const building = dynamic_cast<FODGuildBuilding*>(&object)) {
            building->Status = EnumGuildBuildingStatus::Destroyed;
        }
    });
    objects.Remove(all);
    // The search results are a container of their own, so the same ids have to be taken out there
    // as well.
    User::RaderSearchContainer().Remove(all);
}

}  // namespace game
