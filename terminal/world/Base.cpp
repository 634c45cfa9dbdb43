/*
 * Lists what the player can touch in the base, as things with a name, a kind, an action and an
 * object in the scene. ReadBase goes through the views of the territory, asks the name functions
 * about each and leaves out those whose name is empty, which is how they say that something isn't
 * there now. Locked districts and the jobs above buildings get things of their own. The actions
 * run after the reading is over, so they hold Refs to objects and buttons. LineByBarrack stands
 * apart and turns an open talk window into a line of text.
 */
#include <algorithm>
#include <cmath>
#include <optional>

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Touch.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/base/DistrictContainer.h"
#include "model/base/EmotionContainer.h"
#include "model/events/LiveEvent.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/GuildSupportAssetContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/Requirements.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "requests/Battles.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "terminal/world/World.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/hud/GUI_HUDDistrict.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDNoticePuppetIcon.h"
#include "ui/hud/GUI_HUDPuppetTalk.h"
#include "ui/hud/GUI_HUDPuppetTalk2.h"
#include "ui/hud/GUI_HUDUnlock.h"
#include "ui/shop/PassTierRow.h"
#include "ui/system/GUIDisplayBase.h"
#include "world/WorldPlates.h"
#include "world/camera/TerritoryFocus.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/EmptyTerritoryCVTO.h"
#include "world/territory/HUDNoticeInfo.h"
#include "world/territory/TerritoryUnitManager.h"
#include "world/territory/WOViewTerritory.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

// What soldiers by the barrack say, or what the commander or an officer says about them.
std::string LineByBarrack(const GUIDisplayBase& window) {
    const auto* const soldier = dynamic_cast<const GUI_HUDPuppetTalk*>(&window);
    const auto* const officer = dynamic_cast<const GUI_HUDPuppetTalk2*>(&window);
    // Such a talk window can belong to another owner, so the kind of its owner is compared with
    // that of the barrack.
    const bool isThere = soldier && soldier->OwnerObjID().KIND() == PuppetView::IDOf(eBuildingKind::BARRACK).KIND();
    const std::string line = isThere ? TextOf(*soldier->m_lblTalk) : "";
    if (!line.empty()) return *Format(Said("A soldier: {0}"), line);
    if (!officer || !officer->IsOpend()) return {};
    const std::string shortLine = TextOf(*officer->m_lblOneLineTalk), longLine = TextOf(*officer->m_lblTwoLineTalk);
    // The officer's window has a label for one line and another for two; the longer text counts
    // only if the short one is empty.
    const std::string& said = shortLine.empty() ? longLine : shortLine;
    return said.empty() ? "" : *Format(Said("By the barrack: {0}"), said);
}

// Names

// The name of something that isn't always there; empty: it isn't there now. None: the place is an ordinary building.
static std::optional<std::string> NameOfFind(const BuildingCVTO& place) {
    // An empty string here is still an answer: NameHere returns it and the place is left out. Only
    // nullopt lets NameHere go on to the name and level of a building.
    if (place.buildingKind == eBuildingKind::RESOURCE_STORAGE)
        return place.Model->activeSelf() ? Said("What your fields have brought") : "";
    if (place.buildingKind == eBuildingKind::CHINNOK)
        return MyGuild::GuildSupportAssetContainer().HasToReceive() ? Said("What your guild has sent") : "";
    // The marks are counted only for a player who has a guild.
    if (place.buildingKind == eBuildingKind::GUILD_GIFT)
        return MyGuild::Exists() && GuildManager::GetNewMarkCount_Gift() > 0 ? Said("Gifts of your guild") : "";
    return std::nullopt;
}
// The state of the building, as its board and some of the marks above it show it.
static std::string StateOf(const BuildingCVTO& building) {
    // The first state that applies wins, so the order below is the order of importance: a building
    // being torn down says so, whatever its marks show.
    const auto tearsDown = [](const UserTimedTaskObj& task) { return task.Acceleration == EnumAcceleration::Destroy; };
    if (const auto task = User::UserTimedTaskManager().First(building.OID(), tearsDown)) {
        // The time is in milliseconds and may have run out already, hence the lower bound: 59,999
        // gives 59 seconds, and -500 gives 0.
        const auto left = std::max<std::int64_t>(UserTimedTaskManager::GetRemainedTime(task.get()) / 1000, 0);
        return *Format(Said("torn down in {0}"), InOwnWriting(Util::TimeSpanSecToDigitalString(left)));
    }
    const HUDNoticeInfo& notice = building.ShownNotice();
    if (notice.order == eWorldObjectOrder::AssignOperation) return Said("heroes are back with what they have won");
    if (notice.order == eWorldObjectOrder::AssignSupply || notice.order == eWorldObjectOrder::AssignSupplyXmas)
        return Said("a plane has landed");
    // Comes after the checks for heroes and planes, so that a mark with one of those orders gets
    // its more exact words even if it has this priority.
    if (notice.priority == HUDNoticePriority::ReadyToAssign) return Said("ready: touch it to take it");
    if (notice.order == eWorldObjectOrder::HeroHeal) return Said("some heroes are wounded");
    if (building.buildingKind == eBuildingKind::POWCAMP && notice.priority == HUDNoticePriority::Harvesting)
        return Said("prisoners have earned something");
    const auto* const strip = dynamic_cast<const AirStripBuildingObj*>(building.Building().get());
    // Zero stands for both "no air strip" and "no plane to wait for"; either way there is nothing
    // to say. Otherwise the milliseconds are rounded: 89,600 gives 90 seconds.
    const double left = strip ? strip->GetSupplyRemainTime() : 0;
    return left <= 0 ? ""
                     : *Format(Said("the next plane: {0}"),
                               InOwnWriting(Util::TimeSpanSecToDigitalString(std::llround(left / 1000))));
}
static std::string NameHere(const EmptyTerritoryCVTO& plot) {
    const bool isOpen = User::DistrictContainer().CheckUnlockBuilding(static_cast<std::uint64_t>(plot.Position.value));
    // The position of a plot is also the key by which the districts know whether it may be built
    // on. A plot that is closed or taken gets no name and so isn't listed.
    return isOpen && plot.IsFree() ? Said("An empty plot") : "";
}
static std::string NameHere(const BuildingCVTO& building) {
    // Has to come before the look at Building(): these places are judged by other signs and get
    // their answer even without one.
    if (const auto find = NameOfFind(building)) return *find;
    if (!building.Building()) return {};
    // A locked building is shown without level and state.
    if (building.Building()->BuildingStatus == eBuildingStatus::Locked) return NameOf(building) + Mark("closed");
    std::string name = *Format("{0} {1}", NameOf(building), building.Building()->BuildingLevel);
    Append(name, StateOf(building), " | ");
    return name;
}
static bool HasSoldiers() {
    return std::ranges::any_of(WTerritoryObjContainer::All(), [](const WOViewTerritory* view) {
        // Soldiers stand in views of their own, so all views have to be searched, not only that of
        // the barrack.
        const auto* const units = dynamic_cast<const TerritoryUnitManager*>(view);
        return units && !units->StandingSoldiers().empty();
    });
}
static std::string NameOfSoldiers() {
    const auto barrack = User::BuildingContainer().Barrack();
    // All three have to hold: there is a barrack, its ReceiveFlag is not set, and some soldiers
    // stand about.
    return barrack && !barrack->ReceiveFlag && HasSoldiers() ? Said("Your soldiers, who loaf about") : "";
}
static std::string NameIn(const WOViewTerritory& view) {  // empty for what isn't there yet
    // Asked first, by ID: a view with an emotion is named after it, whatever its class is.
    if (const auto found = User::EmotionContainer().GetData(view.OID())) {
        return Said(found->EmotionType == EnumEmotionType::Bomb ? "A bomb that you can remove"
                                                                : "A deer that you can catch");
    }
    if (view.classInfo().name == "SoldierEventCVTO") return NameOfSoldiers();
    const auto name =
        ByClass<const EmptyTerritoryCVTO, const BuildingCVTO>(view, [](const auto& it) { return NameHere(it); });
    // No value means that the view is neither a plot nor a building; like an empty name, it keeps
    // the view off the list.
    return name.value_or("");
}
static std::string ShipWithItsEvents() {
    std::string names;
    for (const LiveEvent& event : ListOfEventPopup()) {
        // The name of a challenge pass is in tabType, that of other events in tabTitle. Events
        // whose text comes out empty are skipped, so no stray comma appears: two names give "The
        // ship in the harbour | A, B".
        const std::string name =
            OneLine(Util::Text(event.look == EnumEvent_UIType::Event_ChallengePass ? event.tabType : event.tabTitle));
        if (!name.empty()) names += (names.empty() ? "" : ", ") + name;
    }
    return Said("The ship in the harbour") + (names.empty() ? "" : " | " + names);
}

// Things

// The lock above a district that the player could free now; null: it isn't such a district.
static Button* LockOver(WOViewTerritory& view) {
    const ObjID district = view.OID();
    const auto* const row = COMMON_DISTRICT_INFO::Instance().GetDISTRICT(static_cast<std::int64_t>(district.KIND()));
    const WorldPlates* const plates = WorldPlates::Instance();
    // A view that is no district, or has no row in the table, ends here. DistrictBelow relies on
    // this, as it uses the row without asking again.
    if (district.Category() != EnumCategory::District || !row || !plates) return nullptr;
    // A district with this plate can be freed already, so its button is taken without a look at
    // the requirements.
    if (const auto* const open = plates->FindHUD<GUI_HUDUnlock>(&view)) return &*open->btn_unLock;
    // With the closed plate, the district counts only if its row names a battle and the player
    // meets the requirements. The lock of any other district gives null, and ReadBase treats the
    // view like the rest.
    const bool isNext = !row->BattleID.IsEmpty() && Util::VerifyRequirements(row->Requirement);
    const auto* const closed = isNext ? plates->FindHUD<GUI_HUDDistrict>(&view) : nullptr;
    return closed ? &*closed->m_btnLock : nullptr;
}
static Thing DistrictBelow(Button& lock, WOViewTerritory& view) {
    const auto kind = static_cast<std::int64_t>(view.OID().KIND());
    const std::string name =
        *Format("{0} ({1})", Util::TextFormat("BASE_UI_DISTRICT_DETAIL_DESC_01", kind),
                OneLine(Util::Text(COMMON_DISTRICT_INFO::Instance().GetDISTRICT(kind)->TitleNameTextKey)));
    // The touch goes to the lock's button, while the thing stands at the district's own object.
    // Refs are captured because the action outlives this call.
    const auto free = [object = Ref<SceneObject>(view.object()), button = Ref<Button>(lock)] {
        return TouchOver(object, button);
    };
    return {*Format(Said("{0}, which you can free"), name), std::string(EnumText(EnumCategory::District)), free,
            &view.object()};
}
// Adds what can be touched on the plates above a building.
static void AddWorks(BuildingCVTO& building, std::vector<Thing>& works) {
    const Ref<SceneObject> object = building.object();
    const WorldPlates* const plates = WorldPlates::Instance();
    const auto* const mark = plates ? plates->FindHUD<GUI_HUDNoticeIcon>(&building) : nullptr;
    // The same plate shows other orders too; only the request for help becomes a thing here, since
    // StateOf puts some of the others into the building's name.
    if (mark && mark->LastOrder() == eWorldObjectOrder::GuildHelpRequest) {
        const auto ask = [object, button = Ref<Button>(*mark->m_btnAction)] { return TouchOver(object, button); };
        works.push_back({Said("Ask your guild for help:") + " " + NameOf(building), "GuildHelpRequest", ask, object});
    }
    // Work that can be sped up: making a product, or a repair. Without such a task the building
    // adds nothing more, but a request for help added above stays.
    const auto makes = [](const UserTimedTaskObj& task) {
        return task.AccelerationOfProduct() || task.Acceleration == EnumAcceleration::Repair;
    };
    if (!User::UserTimedTaskManager().First(building.OID(), makes)) return;
    const auto speedUp = [it = Ref<BuildingCVTO>(building)] {
        if (it) it->OnOrder(eWorldObjectOrder::InternalWorkAcceleration);
        // The building may be gone when the player chooses this; false then says that nothing was
        // done.
        return it != nullptr;
    };
    works.push_back({Said("Speed up:") + " " + NameOf(building), "Speed up", speedUp, object});
}
static void AddShip(SeenPart& part) {
    for (const GUIDisplayBase* const window : OpenWindows()) {
        const auto* const notice = dynamic_cast<const GUI_HUDNoticePuppetIcon*>(window);
        // The ship is recognised by the name of the scene object its notice belongs to. Other
        // windows fail the cast, and notices without an object are passed over before the name is
        // read.
        if (!notice || !notice->WorldObject() || notice->WorldObject()->object().name != "territory_prop_cruise_01")
            continue;
        const auto ask = [button = Ref<Button>(*notice->m_btnAction), ship = Ref(notice->WorldObject()->object())] {
            return TouchOver(ship, button);
        };
        // The thing stands where the notice is, but its action works on the ship.
        part.things.push_back(
            {ShipWithItsEvents(), std::string(EnumText(eBuildingKind::HARBOR)), ask, &notice->object()});
    }
}
SeenPart ReadBase() {
    SeenPart part{.about = "base"};
    // Kept apart so that the jobs come behind all places, instead of between them.
    std::vector<Thing> works;
    for (WOViewTerritory* const view : WTerritoryObjContainer::All()) {
        // Asked before the name: a district that can be freed is listed by its lock alone.
        if (Button* const lock = LockOver(*view)) {
            part.things.push_back(DistrictBelow(*lock, *view));
            continue;
        }
        std::string name = NameIn(*view);
        if (name.empty()) continue;
        auto* const building = dynamic_cast<BuildingCVTO*>(view);
        // The object is looked up through the Ref at the moment of the touch; if it is gone, the
        // action gives false and no position is asked for.
        const auto touch = [object = Ref<SceneObject>(view->object())] {
            return object && Touch(object, Util::GetBuildingFocusPosition(*object));
        };
        // "Plot" is the kind of whatever isn't a building, so also of bombs, deer and soldiers.
        part.things.push_back({std::move(name), building ? std::string(EnumText(building->buildingKind.value)) : "Plot",
                               touch, &view->object()});
        if (building) AddWorks(*building, works);
    }
    // Without a single place there is no base to show, so neither the ship nor the way to the map
    // is added. It also makes front() below valid.
    if (part.things.empty()) return part;
    AddShip(part);
    part.things.insert(part.things.end(), works.begin(), works.end());
    // The last things belong to no place of their own, so they borrow the object of the first one.
    const SceneObject* const scene = part.things.front().object;
    // ToField's own result is dropped; the action counts as done.
    part.things.push_back({Said("To the field map"), "To the field", [] { return Util::ToField(), true; }, scene});
    // Some servers start a small battle for a march that doesn't exist, and have a text that names it.
    const std::string practice = OneLine(Util::Text("BASE_PRACTICE_FIGHT"));
    const auto fight = [] { return SendHandle::SendGS_BATTLE_ENTER_REQ(ObjID(EnumCategory::FieldTask, 0, 1), false); };
    // Where the text is missing, its key stands in its place. "BASE_PRACTICE_FIGHT" has two
    // underscores and only capitals, so IsTextKey knows it and the fight isn't offered.
    if (!IsTextKey(practice)) part.things.push_back({practice, "Fight", fight, scene});
    return part;
}

}  // namespace game
