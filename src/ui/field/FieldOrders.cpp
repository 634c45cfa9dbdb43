/*
 * Carries out what the player orders on the field: attacks, rallies, scouting, calling squads
 * back, and work on guild buildings. Give looks an order up in a table and passes the target to
 * its handler, which checks the target's category or state and then opens a window, shows a toast
 * or sends a request. Orders that start a march mostly meet in Depart, and guild work that needs a
 * check of ownership goes through Try. Nothing is stored here, so each handler reads the model
 * anew when it is called. Many handlers drop an order that doesn't suit the target without telling
 * the player.
 */
#include "world/field/FieldOrders.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/Windows.h"
#include "data/rows/ResourcePoint.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldRules.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/field/RaderSearchContainer.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/Requirements.h"
#include "requests/Battles.h"
#include "requests/Field.h"
#include "ui/base/GUI_BuffPopup.h"
#include "ui/field/GUI_CityForcePostWindow.h"
#include "ui/field/GUI_CityInfomationWindow.h"
#include "ui/field/GUI_CitySeizeSituationPopup.h"
#include "ui/field/GUI_CountNoticePopup.h"
#include "ui/field/GUI_MoveUserIslePopup.h"
#include "ui/field/GUI_OutpostBuildPopup.h"
#include "ui/field/GUI_OutpostInfoWindow.h"
#include "ui/field/GUI_OutpostUpgradeWindow.h"
#include "ui/field/GUI_ResourceFieldinfoPopup.h"
#include "ui/field/GUI_ScoutPopup.h"
#include "ui/field/GUI_SearchButtonWindow.h"
#include "ui/field/GUI_TroopAccelerationPopup.h"
#include "ui/field/GUI_UserTitleWindow.h"
#include "ui/guild/GUI_GuildCommonPopup.h"
#include "ui/guild/GUI_GuildDefenseSupportPopup.h"
#include "ui/guild/GUI_GuildDonationInfoPopup.h"
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"
#include "ui/guild/GUI_GuildMineinfoPopup.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/player/DetailWindows.h"
#include "ui/troops/OpenDeparture.h"

namespace game {
using Kind = EnumCategory;
using Order = eWorldObjectOrder;

static bool IsOneOf(const ObjID& id, std::initializer_list<EnumCategory> categories) {
    return std::ranges::count(categories, id.Category()) > 0;
}

// Lets the player choose the squads that go. Some monsters can be attacked only after weaker ones have been beaten.
static void Depart(const ObjID& target, EnumFieldTaskKind march, EnumFieldTaskRally rally) {
    // Single and joint attacks both come through here, so neither reaches the choice of squads
    // while a weaker monster is still unbeaten.
    if (target.Category() == Kind::Monster && Util::CheckVerifyMonsterRequirements(target).existMonsterLack) {
        return void(Windows::Open<GUI_CountNoticePopup>({.monster = target}));
    }
    OpenDeparture(FieldDeparture{.targetID = target, .kind = march, .rally = rally});
}

// What is gathered at a guild's resource building is shown only to its own guild.
static void GuildBuildingInformation(const ObjID& target) {
    // Buildings that gather nothing open the common window for every guild. The check of the owner
    // further down concerns resource buildings alone.
    if (!Util::IsResourceBuilding(static_cast<EnumGuildBuildingKind>(target.KIND()))) {
        return OpenGuildBuilding(target, GUI_GuildCommonPopup::UIState::INFORMATION);
    }
    const auto building = Field::FieldObjectContainer().GetData(target);
    // A building that the container doesn't know is treated like one of another guild and ends in
    // the toast.
    if (building && building->GuildID == User::GuildDBID()) return GUI_ResourceFieldinfoPopup::OpenFor(target);
    PlayerMessage::Toast(Util::Text("COMMON_NOTICE_ENEMYRESOURCE_INFO"));
}
// Called back with the outpost's details, or with null, which opens nothing. The player's own
// outpost opens its own window, while one of another player leads to the details of its commander.
static void OutpostInformation(const FieldObjectContainer::Object& outpost) {
    if (!outpost) return;
    if (outpost->OwnerID == User::ObjID()) {
        return void(Windows::Open<GUI_OutpostInfoWindow>({.outpost = outpost->MyObjID}));
    }
    Util::OpenCommanderDetailInfo(outpost->OwnerID.DatabaseID());
}
static void Information(const ObjID& target) {
    switch (target.Category()) {
        case Kind::IsleUser:
            // A distant base doesn't tell its owner's id, but base and owner share one database id.
            if (target != User::Instance().IsleObjID) Util::OpenCommanderDetailInfo(target.DatabaseID());
            return;
        case Kind::IsleResource:
            return GUI_ResourceFieldinfoPopup::OpenFor(target);
        case Kind::GuildBuilding:
            return GuildBuildingInformation(target);
        case Kind::IsleOutpost:
            // Which window fits depends on the owner, so the choice is left to the callback that
            // receives the object.
            return Field::FieldObjectContainer().CallFieldObjectDetail(target, &OutpostInformation);
        case Kind::City:
        case Kind::CityTower:
            return GUI_CityInfomationWindow::OpenFor(target);
        case Kind::Mine:
            return void(Windows::Open<GUI_GuildMineinfoPopup>({.mine = target}));
        // Categories without a case, such as Monster, end in this toast.
        default:
            PlayerMessage::Toast(Util::Text("COMMON_ERROR_NOTICE_IN_THE_MAKE"));
    }
}

// Starts a rally with the player as its leader. He can lead one active rally at a time, so a
// second order ends in a toast before anything about the target is checked.
static void JointAttack(const ObjID& target) {
    if (Field::FieldTaskContainer().GetActiveLeaderRallyByOwnerID(User::ObjID())) {
        PlayerMessage::Toast(Util::Text("E_FIELD_TASK_RALLY_CREATE_LIMIT"));
        return;
    }
    // A guild id of 0 counts as having no guild, here and in JoinAttack, and the order is dropped
    // without a message.
    if (User::GuildDBID() == 0) return;
    // The kind of march depends on the target: cities and their towers need City, the other
    // targets Move. A category in neither list, such as Mine, starts nothing.
    if (IsOneOf(target, {Kind::City, Kind::CityTower})) {
        Depart(target, EnumFieldTaskKind::City, EnumFieldTaskRally::RallyLeader);
    } else if (IsOneOf(target,
                       {Kind::IsleUser, Kind::IsleResource, Kind::GuildBuilding, Kind::IsleOutpost, Kind::Monster})) {
        Depart(target, EnumFieldTaskKind::Move, EnumFieldTaskRally::RallyLeader);
    }
}
// Sends a march without a rally. Cities and towers are missing from this list, because JointAttack
// is the handler that accepts them.
static void Attack(const ObjID& target) {
    if (!IsOneOf(target, {Kind::IsleUser, Kind::IsleResource, Kind::GuildBuilding, Kind::IsleOutpost, Kind::Monster}))
        return;
    Depart(target, EnumFieldTaskKind::Move, EnumFieldTaskRally::Single);
}
// Expects the place from which the rally attacks, not the target of the rally, since the search
// goes by the attacker's id.
static void JoinAttack(const ObjID& start) {
    const auto rally = Field::FieldTaskContainer().GetActiveLeaderRallyByAttackerID(start);
    if (User::GuildDBID() != 0 && rally) Windows::Open<GUI_GuildJointAttackInfoWindow>({rally->MyObjID});
}
static void DefenseSupport(const ObjID& target) {
    if (IsOneOf(target, {Kind::IsleUser, Kind::GuildBuilding, Kind::IsleOutpost})) OpenDefenseSupport(target);
}
static void GotoScout(const ObjID& target) {
    if (Field::IsScout(target)) GUI_ScoutPopup::OpenFor(target);
}
// Unlike a joint attack on a city, which marches as City, this goes as Move and with the role of a
// rally member.
static void StationInCity(const ObjID& target) {
    Depart(target, EnumFieldTaskKind::Move, EnumFieldTaskRally::RallyMember);
}
// Calls back squads that are stationed at one of the player's outposts.
static void ReturnFromOutpost(const ObjID& outpost) {
    // The outpost is the start here and the target stays unset. With startsAtConstruction, an
    // outpost that is still being built counts as a start too; GUI_BattleInfoPopup3::FindStarts
    // leaves it out otherwise.
    OpenDeparture(
        FieldDeparture{.startID = outpost, .kind = EnumFieldTaskKind::SquadReturn, .startsAtConstruction = true});
}
static void Stay(const ObjID& target) {
    if (!IsOneOf(target, {Kind::IsleOutpost, Kind::IsleUser})) return;
    OpenDeparture(
        FieldDeparture{.targetID = target, .kind = EnumFieldTaskKind::SquadSupport, .startsAtConstruction = true});
}
static void MoveToResource(const ObjID& target) {
    // The limit counts a gold mine the player is already gathering at as well as one his squads
    // are marching to. Other resources skip this check and go straight to Depart.
    if (Util::IsGoldMine(target) && !Util::GetCollectingOrMovingGoldMineID(User::ObjID()).IsEmpty()) {
        PlayerMessage::Toast(Util::Text("E_FIELD_TASK_GOLDMINE_LIMIT"));
        return;
    }
    Depart(target, EnumFieldTaskKind::Move, EnumFieldTaskRally::Single);
}

// Calls back the player's last march to the target; where squads gather resources, the last one that is gathering. If
// they are still on their way there, the player sees what calling them back costs.
static void Return(const ObjID& target) {
    // The order may name a march instead of a place. Then there is nothing to search for, and the
    // popup opens for exactly that march.
    if (target.Category() == Kind::FieldTask) {
        return void(Windows::Open<GUI_MoveUserIslePopup>({.returningMarch = target}));
    }
    // Both ids are overwritten by each later match, so the last march in the container's order
    // wins. Say A gathers at a resource and B is still on its way: last becomes A, coming becomes
    // B, and A is called back. With B alone, last stays empty and the popup opens for B.
    ObjID last, coming;
    for (const auto& march : Field::FieldTaskContainer().GetDataByTargetID(target)) {
        if (!Util::IsMyFieldTask(*march)) continue;
        if (!march->IsCombackHome()) coming = march->MyObjID;
        // For a monster this is the same condition as for coming, so such a march is called back
        // at once and the popup below is never reached.
        const bool returns =
            target.Category() == Kind::Monster ? !march->IsCombackHome() : march->IsResourceCollecting();
        if (returns) last = march->MyObjID;
    }
    // At most one march is called back per order. One found in last goes before one in coming, so
    // this test must stay first.
    if (!last.IsEmpty()) return void(SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(last));
    if (!coming.IsEmpty()) Windows::Open<GUI_MoveUserIslePopup>({.returningMarch = coming});
}
// Asks to enter the battle for each of the player's marches on the target, not just the first. A
// result other than 0 from CanFieldEnterBattle means that this march can't enter, and it is
// skipped.
static void EnterCombat(const ObjID& target) {
    for (const auto& march : Field::FieldTaskContainer().GetMyData()) {
        if (march->DefenderID != target || Util::CanFieldEnterBattle(march->MyObjID, false) != 0) continue;
        SendHandle::SendGS_BATTLE_ENTER_REQ(march->MyObjID, false);
    }
}

// The player's guild's own buildings

static void Try(const ObjID& building, GuildManager::FailedReason reason, const std::function<void()>& order) {
    // Runs the order if the building is known, belongs to the player's guild and no reason speaks
    // against it. The caller has already worked out the reason, but it is shown only after the
    // check of the owner, so a building of another guild causes no message. The order runs before
    // Try returns or not at all, which is why the callers' lambdas may capture by reference.
    const auto known = Field::FieldObjectContainer().GetData<FODGuildBuilding>(building);
    if (!known || !MyGuild::Exists() || known->GuildID != MyGuild::GuildID().Value1()) return;
    if (reason != GuildManager::FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    order();
}
static void CancelWork(const ObjID& id) {
    Try(id, GuildManager::CanBuildBuildingCancel(id), [&] { GuildManager::ExecBuildingCancel(id); });
}
static void RemoveBuilding(const ObjID& id) {
    Try(id, GuildManager::CanRemoveBuilding(id), [&] { GuildManager::ExecBuildingRemove(id); });
}
static void UpgradeBuilding(const ObjID& id) {
    // An outpost belongs to a player and not to a guild, so it must branch off before Try, which
    // looks for a guild building.
    if (id.Category() == Kind::IsleOutpost) return void(Windows::Open<GUI_OutpostUpgradeWindow>({.outpost = id}));
    const auto building = MyGuild::GuildBuildingContainer().GetData(id);
    // The check asks about the level to be reached: a building of level 3 is tested for 4. One
    // that the guild's container doesn't hold is tested for level 1.
    const int next = building ? building->Level + 1 : 1;
    Try(id, GuildManager::CanShowUpgradeBuildingIcon(id, next),
        [&] { OpenGuildBuilding(id, GUI_GuildCommonPopup::UIState::UPGRADE); });
}
static void Contribute(const ObjID& building) {
    Windows::Open<GUI_GuildDonationInfoPopup>({.building = building});
}
// The raid is found through the player's guild, so the id of the device isn't needed. Its state
// picks the window: a raid in progress has one of its own, while Ready and Complete share another.
// Without a raid nothing opens.
static void GuildRaid(const ObjID& /*device*/) {
    const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
    if (!raid) return;
    switch (const GuildInvaderState state = raid->CalcState()) {
        case GuildInvaderState::Processing:
            return void(Windows::Open("GUI_GuildRaidInfoPopup"));
        case GuildInvaderState::Ready:
        case GuildInvaderState::Complete:
            return void(Windows::Open("GUI_GuildRaidPopup"));
        default:
            QDebug::LogError("My guild's raid is in a state that has no window: {0}", state);
    }
}

static void Customize(const ObjID& target) {
    if (target.Category() == Kind::IsleUser) Windows::Open("GUI_CustomizingWindow");
}

static void ShowBuffs(const ObjID& target) {
    // The callback can receive null, and then no popup opens.
    Field::FieldObjectContainer().CallFieldObjectDetail(target, [](const FieldObjectContainer::Object& isle) {
        if (isle) Windows::Open<GUI_BuffPopup>({.fieldObject = isle});
    });
}
static void SpeedUp(const ObjID& march) {
    Windows::Open<GUI_TroopAccelerationPopup>({march});
}

// The four orders from here to KeepSearching name a cell, a stage or nothing at all instead of an
// object, so they can't go through the table in Give.
void FieldOrders::MoveBase(FieldCell place) {
    Util::OpenMoveUserIslePopup(place);
}
void FieldOrders::BuildOutpost(FieldCell place) {
    Windows::Open<GUI_OutpostBuildPopup>({.cell = place});
}
void FieldOrders::Explore(std::int64_t stageKind) {
    Windows::Open<GUI_SuppressionPopup2>({.stageKind = stageKind});
}
// Brings the search button back only while a radar search is still running.
void FieldOrders::KeepSearching() {
    if (User::RaderSearchContainer().nowSearching) GUI_SearchButtonWindow::OpenSoon();
}

// A new order needs a handler with this signature and one row in the table. Lambdas fit as well,
// as long as they capture nothing, because only then do they convert to a plain function pointer.
void FieldOrders::Give(eWorldObjectOrder order, const ObjID& target) {
    static constexpr struct {
        eWorldObjectOrder order;
        void (*give)(const ObjID& target);
    } kCommands[] = {
        {Order::FieldInformatoin, &Information},
        {Order::FieldJointAttack, &JointAttack},
        {Order::FieldAttack, &Attack},
        {Order::FieldJoinAttack, &JoinAttack},
        {Order::FieldDefenseSupport, &DefenseSupport},
        {Order::FieldGotoScout, &GotoScout},
        {Order::OutpostStay, &Stay},
        {Order::FieldCityStation, &StationInCity},
        {Order::FieldResourceMove, &MoveToResource},
        {Order::ReturnCombat, &Return},
        {Order::EnterCombat, &EnterCombat},
        {Order::Customizing, &Customize},
        {Order::FieldCancel, &CancelWork},
        {Order::GuildRemove, &RemoveBuilding},
        {Order::FieldUpgrade, &UpgradeBuilding},
        {Order::GuildBuildingContribute, &Contribute},
        {Order::GuildRaid, &GuildRaid},
        {Order::OutpostReturn, &ReturnFromOutpost},
        {Order::WorkAcceleration, &SpeedUp},
        {Order::FieldBaseBuff, &ShowBuffs},
        {Order::DefenceDeckInfo, [](const ObjID&) { Windows::Open("GUI_DefenceBasePopup"); }},
        {Order::FieldCityStationInfo, &GUI_CityForcePostWindow::OpenFor},
        {Order::FieldCitySeizeSituation, &GUI_CitySeizeSituationPopup::OpenFor},
        {Order::AssignRole, &GUI_UserTitleWindow::OpenFor},
        {Order::ServerInvasion, [](const ObjID&) { Windows::Open("GUI_ServerInvasionWindow"); }},
    };
    // The row type has no name, so the projection derives it from the table itself. An order
    // without a row gives the end of the table and is ignored.
    const auto* const command = std::ranges::find(kCommands, order, &std::remove_cvref_t<decltype(*kCommands)>::order);
    if (command != std::end(kCommands)) command->give(target);
}

}  // namespace game
