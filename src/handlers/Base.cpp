// The player's buildings, and what they make, repair, research and sell.
#include "requests/Base.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/time/GameTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/HeroJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Rewards.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/base/LabContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/UnitContainer.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_BUILDING.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/shop/PaymentManager.h"
#include "requests/FunnelLog.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

// A building's ID holds its kind in the KIND part and its position in the database part. The
// handlers below split it with these two functions.
static eBuildingKind KindOf(const ObjID& building) {
    return static_cast<eBuildingKind>(building.KIND());
}
static std::int32_t PositionOf(const ObjID& building) {
    return static_cast<std::int32_t>(building.DatabaseID());
}

// Construction

void OnRecvHandle::GS_BUILDING_CONSTRUCT_ACK(const proto::GS_BUILDING_CONSTRUCT_ACK& message) {
    // Stored first, because the lookup on the next line has to find the new building.
    Store(message.Asset(), message.Building(), message.NewMark());
    const auto building = User::BuildingContainer().FindBuilding(PositionOf(message.BuildingID()));
    // Only a building that can be harvested goes on to the event and the log. Others are just
    // stored.
    if (!building || !building->PossibleHarvest()) return;
    Raise(DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT{building->BuildingPosition()});
    Util::SendFunnelLog(building->MyObjID.ModDatabaseID(building->BuildingLevel));
}

void OnRecvHandle::GS_BUILDING_UPGRADE_ACK(const proto::GS_BUILDING_UPGRADE_ACK& message) {
    // This block stands before the stores so that the level is read while it is still the old one.
    // If the building isn't found, only the reports are skipped, and the answer is stored all the
    // same.
    if (const auto building = User::BuildingContainer().FindBuilding(PositionOf(message.BuildingID()))) {
        const std::int32_t level = building->BuildingLevel;  // the old level: it rises when the task ends
        // The extra value tells how the upgrade runs: 1 if it is finished at once, 2 if it takes
        // time.
        Util::SendFunnelLog(building->MyObjID.ModDatabaseID(level), {message.RightNow() ? 1 : 2});
        if (building->BuildingKind() == eBuildingKind::HEAD_QUARTER) {
            // Reports the level that the upgrade leads to: a headquarters going from 4 to 5 is
            // reported as 5 when the upgrade starts.
            CorvaneTrackerManager::TrackerAppsflyerStartLevel(level + 1);
        }
    }
    Store(message.Asset(), message.Item());
    StoreTasks(message.TimedTask(), message.RightNow());
    Store(message.NewMark());
}

void OnRecvHandle::GS_BUILDING_UNLOCK_ACK(const proto::GS_BUILDING_UNLOCK_ACK& message) {
    // The container calls back at several steps, and only PostUpserted sees the stored building.
    // The step is tested first, so the building isn't touched at the others. One without a default
    // QDT is not logged.
    User::BuildingContainer().Upsert(message.Building(), [](auto step, auto, const Ptr<BuildingObj>& building) {
        if (step != eObjContainerProcess::PostUpserted || !building->GetDefaultQDT()) return;
        Util::SendFunnelLog(ObjID(building->MyObjID.ContentID()));
    });
    Store(message.Asset(), message.Item(), message.NewMark());
}

void OnRecvHandle::GS_BUILDING_DESTROY_ACK(const proto::GS_BUILDING_DESTROY_ACK& message) {
    Store(message.Asset(), message.Item(), message.TimedTask());
    // Without a task no demolition is running, so there is nothing to collect early.
    if (message.TimedTask().empty()) return;
    const ObjID building = message.BuildingID();  // collects what the building has made so far, or it would be lost
    SendHandle::SendGS_BUILDING_HARVEST_REQ(KindOf(building), PositionOf(building), false);
}
void OnRecvHandle::GS_BUILDING_DESTROY_CANCEL_ACK(const proto::GS_BUILDING_DESTROY_CANCEL_ACK& message) {
    Store(message.Building(), message.Asset(), message.Item());
    User::UserTimedTaskManager().Cancel(message.TimedTask());
    // Raised last, when the building is stored and its task cancelled, so that listeners see the
    // final state.
    Raise(GameEvent::ID::UPDATE_BUILDING_DESTROY_CANCEL);
}

void OnRecvHandle::GS_BUILDING_ADVANCE_ACK(const proto::GS_BUILDING_ADVANCE_ACK& message) {
    Store(message.Units(), message.Asset(), message.Item(), message.NewMark());
}

// Production

void OnRecvHandle::GS_BUILDING_PRODUCT_ACK(const proto::GS_BUILDING_PRODUCT_ACK& message) {
    Store(message.Asset(), message.Item(), message.Building());
    auto& buildings = User::BuildingContainer();
    // The callback captures by reference, so it has to run before this handler returns. It acts
    // once the task is stored, since it needs the task's target.
    User::UserTimedTaskManager().Upsert(message.TimedTask(), [&](auto step, auto, const Ptr<UserTimedTaskObj>& task) {
        if (step != eObjContainerProcess::PostUpserted) return;
        buildings.LockGameEvent([&] {
            // A building that starts a production loses AllowAutoAssign. The change is made on the
            // stored building, after the answer's own building record went in above, which could
            // otherwise overwrite it.
            buildings.Modify(task->TargetObjID, [](BuildingObj& building) { building.AllowAutoAssign = false; });
        });
    });
    Store(message.NewMark());
}
void OnRecvHandle::GS_BUILDING_PRODUCT_CANCEL_ACK(const proto::GS_BUILDING_PRODUCT_CANCEL_ACK& message) {
    Store(message.Building(), message.Asset(), message.Item());
    User::UserTimedTaskManager().Cancel(message.TimedTask());
    Raise(GameEvent::ID::UPDATE_BUILDING_PRODUCT_CANCEL);
}

// Stores finished units and reports them. The counts are taken on both sides of Store, so the
// event holds both totals: with 100 units held and 20 handed over, it gets 100 and then 120.
static void HandOver(eBuildingKind building, const proto::List<proto::INFO_UNIT>& units) {
    UNIT_ASSIGN_DIRECT assigned;
    const auto count = [&](eObjContainerProcess step) {
        for (const auto& record : units) {
            const ObjID unit(record.ContentID());
            // Asks the container for the total held, not the record, so the same code gives the
            // old count before Store and the new one after it.
            assigned.AddData(step, unit, User::UnitContainer().GetCount(unit.Category(), unit.KIND()));
        }
    };
    count(eObjContainerProcess::PreProcess);
    Store(units);
    count(eObjContainerProcess::PostUpserted);
    // Names the KIND of the first unit only, even if the list holds several. The check also guards
    // units[0] against an empty list.
    if (!units.empty()) Raise(DATA_BASE_INFO_BUILDING_ASSIGN{building, ObjID::GetKIND(units[0].ContentID())});
    // These two buildings skip only the event with the counts. Their units are stored and the
    // event above is raised as for the others.
    if (building == eBuildingKind::HOSPITAL || building == eBuildingKind::MAINTENANCE) return;
    Raise(assigned);
}
static void TellOfCrafts(const proto::List<proto::INFO_ITEM>& items) {
    // Anything whose category isn't the plain Item counts as crafted. One such entry is enough for
    // the message, and an empty list gives none.
    const auto crafted = [](const auto& item) { return ObjID(item.ItemID()).Category() != EnumCategory::Item; };
    if (!std::any_of(items.begin(), items.end(), crafted)) return;
    ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_COMMANDER_EQUIPMENT_CRAFT_COMPLETE"));
}
static void PlayCompletion(eBuildingKind building) {
    // Other buildings stay silent here. GS_BUILDING_ASSIGN_ACK has a rule of its own and doesn't
    // use this function.
    if (building == eBuildingKind::BARRACK || building == eBuildingKind::VEHICLE_FACTORY ||
        building == eBuildingKind::AIRCRAFT_FACTORY) {
        SoundManager::Play_SFX(Defines::SFX_UI_PRODUCTION_COMPLETE);
    }
}

void OnRecvHandle::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK(
    const proto::GS_BUILDING_PRODUCT_ASSIGN_BY_ACCELERATION_ACK& message) {
    const eBuildingKind building = KindOf(message.BuildingID());
    Store(message.Asset(), message.Building());
    // The building is stored before its units are handed over, because the events raised in there
    // name it and a listener may look it up.
    HandOver(building, message.Units());
    Store(message.Item(), message.NewMark());
    TellOfCrafts(message.Item());
    PlayCompletion(building);
}
void OnRecvHandle::GS_BUILDING_PRODUCT_ASSIGN_ACK(const proto::GS_BUILDING_PRODUCT_ASSIGN_ACK* message,
                                                  const IPACKET_ERROR* error) {
    // A reference, so that both the failure path and the end of a good answer write to the
    // container's own flag.
    bool& canRecruit = User::HeroContainer().canRecruit;
    if (NetErrorHelper::ShowErrorMsg(error) || !message) {
        // A failed answer brings no hero and no scene to wait for. If the flag were left false
        // here, recruiting would stay blocked.
        canRecruit = true;
        return;
    }
    const eBuildingKind building = KindOf(message->BuildingID());
    Store(message->Asset(), message->Building());
    HandOver(building, message->Units());
    Store(message->Item());
    // Has to come before the check below, which looks for a hero's scene among the waiting jobs.
    WelcomeHeroes(message->Heros());
    // A new hero with a scene of his own holds back further heroes until that scene is over.
    if (!SubSequentJobManager::Waiting<SubSequentJob_RecuitHero>()) canRecruit = true;
    Store(message->Squads(), message->NewMark());
    // An answer with heroes shows no message about crafts, even if it brings crafted items too.
    if (message->Heros().empty()) TellOfCrafts(message->Item());
    PlayCompletion(building);
}

void OnRecvHandle::GS_BUILDING_ASSIGN_ACK(const proto::GS_BUILDING_ASSIGN_ACK& message) {
    const eBuildingKind building = KindOf(message.BuildingID());
    Store(message.Assets(), message.Building());
    HandOver(building, message.Units());

    Store(message.Items());
    std::vector<ObjID> rewards;
    // The counts belong to the items handled last, so they are read right after Store. If the
    // answer had no items, they would come from an earlier one, hence the check.
    if (!message.Items().empty()) rewards = User::InventoryContainer().LastHandledItemCounts();
    // Drops entries whose count is zero or negative, so that only gains are shown and rewards[0]
    // below is a real gain.
    std::erase_if(rewards, [](const ObjID& reward) { return reward.Value1() <= 0; });
    // The second event of this kind if units came too: HandOver has raised one for them. Again
    // only the first KIND is named.
    if (!rewards.empty()) Raise(DATA_BASE_INFO_BUILDING_ASSIGN{building, rewards[0].KIND()});
    GUI_RewardItemDirector::ReserveResourceDirector(rewards, {.immediately = true, .oneByOne = false});

    WelcomeHeroes(message.Heros());
    Store(message.Squads(), message.NewMark());
    // Unlike PlayCompletion, this plays for each kind of building except the bar.
    if (building != eBuildingKind::BAR) SoundManager::Play_SFX(Defines::SFX_UI_PRODUCTION_COMPLETE);
}

void OnRecvHandle::GS_BUILDING_FIRE_ACK(const proto::GS_BUILDING_FIRE_ACK& message) {
    Store(message.Assets(), message.Building(), message.Units());
    // Raised after the units are stored, so that listeners can read the lowered counts.
    Raise(GameEvent::ID::UNIT_FIRE_DIRECT);
}
void OnRecvHandle::GS_BUILDING_REPAIR_UNIT_ACK(const proto::GS_BUILDING_REPAIR_UNIT_ACK& message) {
    Store(message.Building(), message.Asset(), message.Item());
    StoreTasks(message.TimedTask(), message.RightNow());
    Store(message.NewMark());
}

// Research

void OnRecvHandle::GS_BUILDING_LEARN_ACK(const proto::GS_BUILDING_LEARN_ACK& message) {
    Store(message.Asset(), message.Item());
    StoreTasks(message.TimedTask(), message.RightNow());
    Store(message.NewMark());
    // The log entry is an ID built from category, research and level: KIND 7 at level 3 gives
    // (Lab, 7, 3). It is sent for both instant and timed research.
    Util::SendFunnelLog(ObjID(EnumCategory::Lab, message.LearnKIND(), message.LearnLV()));
    // The sound and the event below are for research that has only begun. Finished at once, it
    // needs neither.
    if (message.RightNow()) return;
    SoundManager::Play_SFX(Defines::SFX_UI_TECH_ACTIVATION);
    Raise(DATA_BASE_INFO_LAB{.KIND = message.LearnKIND(), .hasOnlyBegun = true});
}
void OnRecvHandle::GS_BUILDING_LAB_SHOW_KIND_NFY(const proto::GS_BUILDING_LAB_SHOW_KIND_NFY& message) {
    // The number becomes a switch: 1 or more turns it on, 0 or less turns it off.
    User::LabContainer().ShowKIND = message.ShowKIND() > 0;
}
void OnRecvHandle::GS_BUILDING_LAB_NFY(const proto::GS_BUILDING_LAB_NFY& message) {
    User::LabContainer().Upsert(LabLevel{message.KIND(), message.LV()});
}

// Harvest and rewards

void OnRecvHandle::GS_BUILDING_HARVEST_ACK(const proto::GS_BUILDING_HARVEST_ACK& message) {
    // The assets are stored at once, but the answer doesn't tell how much each building gave. The
    // loop works that out from what each held before and after its harvest time moved.
    Store(message.Asset());
    DATA_BASE_INFO_BUILDING_HARVEST harvest;
    auto& buildings = User::BuildingContainer();
    for (const ObjID id : message.BuildingID()) {
        // Gives null for an ID that isn't a known resource building. Such an ID is skipped and the
        // rest still count.
        const auto building = buildings.GetData<ResourceBuildingObj>(id);
        if (!building) continue;
        // A lambda, because the value is needed twice and changes with the harvest time. Both
        // readings are cut to whole numbers in the same way.
        const auto held = [&] { return static_cast<std::int64_t>(building->GetCurrentHarvestValue()); };
        const std::int64_t before = held();
        buildings.LockGameEvent([&] {
            buildings.Modify(id, [&](BuildingObj& it) {
                // The server's time replaces the local one, and the held value follows from it.
                // The cast holds because the lookup above found this ID as a ResourceBuildingObj.
                static_cast<ResourceBuildingObj&>(it).BuildingHarvestTime = message.UpdateTime();
            });
        });
        // The drop in the held value, but at most the building's maximum. With 500 before, 20
        // after and a maximum of 400, min(480, 400) gives 400.
        const std::int64_t amount = std::min(before - held(), building->GetMaxHarvestValue());
        // The advert bonus doubles the amount after the limit, so the 400 from above becomes 800
        // and may exceed the maximum. Amounts of 0 or less are left out.
        if (amount > 0) harvest.AddValue(building->BuildingKind(), message.UseAdBonus() ? amount * 2 : amount);
    }
    // One event for the whole harvest, raised after the loop, so listeners get the sums by
    // building kind and not one event per building.
    Raise(harvest);
    Store(message.NewMark());
}

void OnRecvHandle::GS_BUILDING_SUPPLY_REWARD_ACK(const proto::GS_BUILDING_SUPPLY_REWARD_ACK& message) {
    Store(message.Asset(), message.Item(), message.Buildings(), message.NewMark());
    DATA_BASE_INFO_SUPPLY_REWARD supply;
    Take(supply.rewards, message.Rewards());
    // The packages are copied out before the split below, so supply.package keeps the full
    // amounts.
    std::ranges::copy_if(supply.rewards, std::back_inserter(supply.package),
                         [](const ObjID& reward) { return reward.Category() == EnumCategory::Package; });
    if (AirStripBuildingObj::IsUserBoughtSupplyBonus()) {  // the doubled reward is shown as two rewards
        // A doubled reward of 100 becomes 50 here and is then listed twice, so the total stays
        // 100.
        for (ObjID& reward : supply.rewards) reward.SetValue1(reward.Value1() / 2);
        // A copy is needed: inserting a vector's own elements into itself isn't allowed, as
        // growing it would invalidate the iterators being read.
        const std::vector<ObjID> again = supply.rewards;
        supply.rewards.insert(supply.rewards.end(), again.begin(), again.end());
    }
    GUI_RewardItemDirector::ReserveResourceDirector(supply.rewards, {.startInterval = 0.2f});
    Raise(supply);
}
void OnRecvHandle::GS_BUILDING_REWARD_ACK(const proto::GS_BUILDING_REWARD_ACK& message) {
    Store(message.Asset(), message.Item(), message.Buildings(), message.NewMark());
    // An empty list gives an empty ID, which ends the handler on the next line. Otherwise the
    // first building stands for the whole answer.
    const ObjID building = message.Buildings().empty() ? nullptr : message.Buildings()[0].BuildingID();
    if (building.IsEmpty()) return;
    const eBuildingKind kind = KindOf(building);
    // The level is the highest among the player's buildings of this kind, which need not be that
    // of the rewarded one. It is read after the buildings are stored.
    Raise(UI_BUILDING_EVENT_REWARD_RECEIVE{kind, User::BuildingContainer().GetBuildingHighestLevel(kind)});
}
void OnRecvHandle::GS_BUILDING_TREASURE_BUFF_USE_ACK(const proto::GS_BUILDING_TREASURE_BUFF_USE_ACK& message) {
    Store(message.Items(), message.Buildings(), message.TimedTasks());
}

// Markets

template <class Message>
static void StoreMarket(const Message& message) {
    Store(message.Item(), message.Asset());
    User::BuildingContainer().Upsert(message.Building());
    Store(message.NewMark());
}
void OnRecvHandle::GS_BUILDING_MARKET_PURCHASE_ACK(const proto::GS_BUILDING_MARKET_PURCHASE_ACK& message) {
    StoreFor(EnumCategory::Item, message.Item());
    Store(message.Asset());
    const ObjID slot = message.SlotItem();
    auto& buildings = User::BuildingContainer();
    // The slot is changed inside the market that the player already has. The refresh answers bring
    // building records and go through StoreMarket instead. Without a market the slot update is
    // skipped, but the purchase is still reported.
    if (const auto market = buildings.Market()) {
        buildings.LockGameEvent([&] {
            buildings.Modify(market->MyObjID,
                             [&](BuildingObj& it) { static_cast<MarketBuildingObj&>(it).UpdateItem(slot); });
        });
    }
    Store(message.NewMark());
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PURCHASE);
    Raise(UI_NPC_MODEL_ACTION_EVENT{"GUI_MarketWindow"});
    // Raised once the slot is updated, so that a window which redraws itself finds the new state
    // in the market.
    Raise(UI_MARKET_PURCHASE{slot});
    PaymentManager::RequestGiveMonthlyBonus();
}
void OnRecvHandle::GS_BUILDING_MARKET_REFRESH_ACK(const proto::GS_BUILDING_MARKET_REFRESH_ACK& message) {
    StoreMarket(message);
    Raise(GameEvent::ID::UI_MARKET_REFRESH);
}
void OnRecvHandle::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK(const proto::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK& message) {
    StoreMarket(message);
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PURCHASE);
    Raise(UI_NPC_MODEL_ACTION_EVENT{"GUI_GuildMarketWindow"});
}
void OnRecvHandle::GS_BUILDING_GUILD_MARKET_REFRESH_ACK(const proto::GS_BUILDING_GUILD_MARKET_REFRESH_ACK& message) {
    StoreMarket(message);
    // The same event as for the ordinary market, so a listener can't tell from it which of the two
    // was refreshed.
    Raise(GameEvent::ID::UI_MARKET_REFRESH);
}

// Castle and missiles

void OnRecvHandle::GS_BUILDING_CASTLE_REPAIR_ACK(const proto::GS_BUILDING_CASTLE_REPAIR_ACK& message) {
    Store(message.Building(), message.Asset(), message.Item(), message.NewMark());
    Raise(DATA_BASE_INFO_BUILDING_REPAIR{eBuildingKind::HEAD_QUARTER});
}
void OnRecvHandle::GS_BUILDING_CASTLE_FREEREPAIR_ACK(const proto::GS_BUILDING_CASTLE_FREEREPAIR_ACK* message,
                                                     const IPACKET_ERROR*) {
    // The error parameter is unnamed, so a refusal is passed over without a message. An answer
    // without a building changes nothing either, and raises no event.
    if (!message || message->Building().empty()) return;
    Store(message->Building());
    Raise(DATA_BASE_INFO_BUILDING_REPAIR{eBuildingKind::HEAD_QUARTER});
}
void OnRecvHandle::GS_BUILDING_MISSILE_ENABLE_ACK(const proto::GS_BUILDING_MISSILE_ENABLE_ACK& message) {
    auto& buildings = User::BuildingContainer();
    const auto center = buildings.MissileCenter();
    // Without a missile center there is nothing to switch, and the answer is dropped.
    if (!center) return;
    buildings.LockGameEvent([&] {
        buildings.Modify(center->MyObjID, [&](BuildingObj& it) {
            // The server sends a number, and anything but 0 counts as on. The cast relies on the
            // ID coming from MissileCenter() above.
            static_cast<MissileCenterBuildingObj&>(it).Enabled = message.Enable() != 0;
        });
    });
}

}  // namespace game
