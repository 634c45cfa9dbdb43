/*
 * Adds the game world to what the player is told, and carries out touches in it. AddWorld builds a
 * part about the player, then one for the menu of a touched object if it is open, then the map or
 * the base, and puts them before the parts that `seen` already holds. Touch and TouchOver move the
 * view first and act through a delayed call, so they return before anything is pressed. They share
 * a time stamp with IsFingerDown and KeepFingerDown, which tells how long a touch counts as going
 * on.
 */
#include "terminal/world/World.h"

#include <algorithm>
#include <cmath>

#include "app/StageField.h"
#include "app/StageManager.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/InputBlock.h"
#include "core/ObjID.h"
#include "core/text/Format.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Touch.h"
#include "engine/Tween.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/MyGuild.h"
#include "net/RuntimeData.h"
#include "terminal/Draft.h"
#include "terminal/Reader.h"
#include "terminal/Screen.h"
#include "terminal/windows/MainScreen.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/hud/GUI_HUDFieldObjectSelection.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/IWorldObjUI.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewBattleTroop.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOFViewGuildBuilding.h"
#include "world/field/WOViewField.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

static double s_touchEnd = 0;
bool IsFingerDown() {
    // Nothing resets this when the finger is lifted; the state simply runs out with the clock.
    return frame().realTime < s_touchEnd;
}
void KeepFingerDown(double seconds) {
    // Replaces the earlier end instead of adding to it, so a short time can also bring the end
    // nearer.
    s_touchEnd = frame().realTime + seconds;
}
static constexpr double kLook = 0.2;        // seconds until the view is there
static void LookAt(Vec3 place) {            // so that it can be touched
    GameCameraController::TroopObjID = {};  // otherwise the view would go on following a march
    GameCameraController::SetPosition(place, HeightCorrection::CALCULATE);
    // Covers the whole touch: the press comes after 0.2 seconds, the release 0.05 later, and the
    // state ends at 0.4.
    s_touchEnd = frame().realTime + kLook + 0.2;
}
bool Touch(const Ref<SceneObject>& thing, Vec3 place, const ObjID& onField) {
    // Tested before the view moves, so a refused touch changes nothing.
    if (!thing || Util::IsBlockedInput()) return false;
    LookAt(place);
    const auto press = [thing, place, onField] {
        const Camera* const camera = GameCameraController::GetCamera(CameraLayerType::C1);
        // Tested again, because the thing may have gone during the delay.
        if (!thing || !camera) return;
        // Worked out only now: before the view had moved, the place was elsewhere on the screen or
        // outside it.
        const Vec3 at = camera->worldToScreen(place);
        WOViewField* const meant = WFieldObjContainer::FindFieldObject(onField);
        // The ray uses the camera's own mask, so it can't hit layers which that camera leaves out.
        const RayHit hit = castRay(camera->screenPointToRay({at.x, at.y}), 1e9f, camera->cullingMask);
        const auto* const touched = hit ? hit.object().getAbove<WOViewField>() : nullptr;
        const bool isMarch = hit && hit.object().getAbove<WOFViewBattleTroop>();  // a march that passes by
        // Something else lies over the object that is meant, and a finger would hit that. So the
        // click is sent straight to the object. If the ray hits nothing, or something that belongs
        // to no field object, the ordinary touch below is used.
        if (meant && (isMarch || (touched && touched != meant))) return void(meant->object().send("OnClick"));
        touchDown(0, {at.x, at.y});
        delayedCall(0.05, [] { touchUp(0); });
    };
    delayedCall(kLook, press);
    // True means that the touch is on its way, not that it has hit something.
    return true;
}
bool TouchOver(const Ref<SceneObject>& thing, const Ref<Button>& plate) {
    if (!plate || !thing || Util::IsBlockedInput()) return false;
    GUIScene::WorldGUIManager()->CloseWorldObjectMenu();  // an open menu hides such plates
    LookAt(thing->position());
    // Clicks the button itself instead of touching the screen, so nothing that covers the plate
    // gets in the way. The reference is tested because the plate may close during the delay.
    delayedCall(kLook, [plate] {
        if (plate) plate->click();
    });
    return true;
}

std::string NameOf(const BuildingCVTO& building) {
    const std::string name = Util::GetNameFrom(EnumCategory::Building, building.buildingKind.value);
    // A name in brackets or a bare text key isn't fit to be shown, so the enum name in plain words
    // takes its place.
    const bool isNameless = name.starts_with('(') || IsTextKey(name);
    return isNameless ? Said(PlainWords(EnumText(building.buildingKind.value))) : OneLine(name);
}
// Walls that wait for a place are placed one after the other, and look alike. So the name tells how many are left.
static std::string NameOfPlan(const WOFViewCellCluster::Plan& plan) {
    const auto* const row =
        COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(plan.building.KIND()));
    // The empty name is a signal to NameOf for ground, which then says "Free ground".
    if (!row) return {};
    const std::string name = *Format(Said("{0}, not built yet"), OneLine(Util::Text(row->Name)));
    // The count matters just for walls that are placed again; a new building, or another kind, has
    // its name alone.
    if (!WOFViewGuildBuilding::IsWall(plan.building) || plan.type != WOFViewCellCluster::REBUILD) return name;
    const auto isPacked = [](const ObjID& wall) {
        // A wall counts as waiting if the guild's rules have nothing against placing it again now.
        return GuildManager::CanReBuildBuilding(wall) == GuildManager::FailedReason::NONE;
    };
    const auto packed = std::ranges::count_if(
        MyGuild::GuildBuildingContainer().GetCollectionByKIND(EnumGuildBuildingKind::Wall), isPacked);
    return name + " | " + *Format(Said("Walls that wait for a place: {0}"), packed);
}
static std::string NameOf(const WOFViewBattleTroop& squads) {
    return Said(Util::IsMyFieldTask(squads.March()) ? "Your squads" : "Squads of others");
}
static std::string NameOf(const WOFViewCellCluster& ground) {
    const std::string planned = NameOfPlan(ground.CurrentPlan());
    return planned.empty() ? Said("Free ground") : planned;
}
static std::string NameOf(const WOViewField& place) {
    return NameOnField(place.OID());
}
std::string NameOf(const IWorldObjUI& object) {
    // The generic lambda gets the object as its own class, which selects the matching overload
    // above. A class added to this list needs an overload too, or the call could end up here again
    // and never return. An object of none of these classes is called free ground.
    const auto name =
        ByClass<const BuildingCVTO, const WOFViewBattleTroop, const WOFViewCellCluster, const WOViewField>(
            object, [](const auto& it) { return NameOf(it); });
    return name.value_or(Said("Free ground"));
}

// Orders for the touched object

static bool IsHeThere(const ObjID& monster) {
    return std::ranges::any_of(Field::FieldTaskContainer().GetDataByTargetID(monster), [](const auto& march) {
        // Squads on their way home still have the place as their target, so they have to be left
        // out.
        return Util::IsMyFieldTask(*march) && !march->IsCombackHome();
    });
}
// The menu doesn't change while it is open, even if the squads have left the place.
static void HideIdleOrders(const GUI_HUDObjectMenu& menu, PartDraft& part) {
    const auto hide = [&](eWorldObjectOrder order) {
        // A menu doesn't have a button for each order, so the pointer is tested before it is used.
        if (const Button* const button = menu.GetOrderButton(order)) part.Hide(*button);
    };
    const auto* const place = dynamic_cast<const WOViewField*>(menu.WorldObject());
    if (place && !IsHeThere(place->OID())) {
        hide(eWorldObjectOrder::ReturnCombat);
        hide(eWorldObjectOrder::EnterCombat);
    }
    // A friend's base always has this order, even if there is no attack to join.
    if (!Field::FieldTaskContainer().GetActiveLeaderRallyByAttackerID(menu.OwnerObjID()))
        hide(eWorldObjectOrder::FieldJoinAttack);
}
SeenPart ReadOrders(const GUI_HUDObjectMenu& menu) {
    PartDraft part = ReadWindow(menu);
    part.title = menu.WorldObject() ? NameOf(*menu.WorldObject()) : "";
    const auto* const ground = dynamic_cast<const WOFViewCellCluster*>(menu.WorldObject());
    if (ground && ground->CurrentPlan().building.IsEmpty()) {
        // A part without things stands for "no menu": AddWorld leaves it out.
        if (ground != TouchedGround()) return {};  // the view has gone elsewhere
        part.Tell(TellPlace(ground->Ground().first));
    }
    // Has to come before "Never mind" is added, since after that the part is no longer empty.
    if (part.things.empty()) return {};
    if (const auto* const place = dynamic_cast<const WOViewField*>(menu.WorldObject()))
        TellWhoFights(place->OID(), part.title);
    HideIdleOrders(menu, part);
    const auto* const building = dynamic_cast<const BuildingCVTO*>(menu.WorldObject());
    const Button* const upgrade = menu.GetOrderButton(eWorldObjectOrder::UpgradeBuilding);
    // Highest means that the building's data has no next step. An object that isn't a building, or
    // has no data, doesn't count as highest.
    const bool isHighest = building && building->Building() && !building->Building()->GetNextStepQDT();
    if (Thing* const raise = isHighest && upgrade ? part.Of(*upgrade) : nullptr)
        raise->name += " " + Said("(the highest level of all)");
    const auto close = [] { return GUIScene::WorldGUIManager()->CloseWorldObjectMenu(), true; };
    // Must stay the last thing, as AddWorld inserts "Remember the place" right before the last
    // one.
    part.things.push_back({Said("Never mind"), "close the menu", close, &menu.object(), Extra::CloseMenu});
    SeenPart orders = std::move(part).Finished();
    orders.about = "orders";
    return orders;
}

// A mission may lead the player to a district that he could free, but it only moves the view there.
static SeenPart ReadLockInView(const SeenPart& base) {
    constexpr float kNear = 1;
    SeenPart lock{.about = "orders"};
    const Vec3 view = GameCameraController::GetTargetPos();
    for (const Thing& thing : base.things) {
        if (thing.ownName != EnumText(EnumCategory::District)) continue;
        // Compares the view with the point where it would rest if it were led to this district,
        // not with the district's own position.
        const Vec3 place = Util::GetCalculatedFocusPosition(Util::GetBuildingFocusPosition(*thing.object));
        // The thing is copied, so the district also stays in the list of the base.
        if (std::hypot(place.x - view.x, place.z - view.z) < kNear) lock.things.push_back(thing);
    }
    return lock;
}

// Adds what lies behind the main screen: the menu of the touched object, and then all else that is there.
void AddWorld(Seen& seen) {
    if (!StageManager::IsInGame() || !StageManager::IsUpdateState()) return;  // the title or a cover lies above it
    const bool isOnField = StageManager::IsCurrentStage(StageType::StageField);
    // The placeholders are numbered, so both texts take the same four arguments; the shorter one
    // leaves the server, {3}, unused.
    const std::string_view who =
        RuntimeData::IsInAwayServer() ? "{0}, level {1}, on server {3}: {2}" : "{0}, level {1}: {2}";
    std::vector<SeenPart> parts{{.about = isOnField ? "field" : "home",
                                 .title = *Format(Said(who), OneLine(User::UserName()), User::UserLevel(),
                                                  Possessions(), RuntimeData::CurrServerID())}};
    const WorldGUIManager* const plates = GUIScene::WorldGUIManager();
    if (const auto* const menu = plates ? plates->FindOpenedDisplay<GUI_HUDObjectMenu>() : nullptr) {
        SeenPart orders = ReadOrders(*menu);
        const auto* const plate = plates->FindOpenedDisplay<GUI_HUDFieldObjectSelection>();
        // The button is offered only along with a menu that still has things, which also makes the
        // step back from the end below valid.
        if (plate && !orders.things.empty() && plate->m_btnShortCut->object().active()) {
            const auto remember = [button = Ref<Button>(plate->m_btnShortCut)] { return button && tap(*button); };
            orders.things.insert(orders.things.end() - 1, {Said("Remember the place"), "m_btnShortCut", remember,
                                                           &plate->m_btnShortCut->object()});
        }
        if (!orders.things.empty()) parts.push_back(std::move(orders));
    }
    parts.push_back(isOnField ? ReadField() : ReadBase());
    // Reads the base that was added just before, so nothing may be added between these two lines.
    SeenPart lock = isOnField ? SeenPart() : ReadLockInView(parts.back());
    // Two parts mean that there are just the player and the base. With a menu open there are
    // three, and its orders take precedence over those of the district in view.
    if (!lock.things.empty() && parts.size() == 2) parts.push_back(std::move(lock));
    // Inserted at the front in one go, which keeps the order of the parts and puts the world
    // before what was there.
    seen.parts.insert(seen.parts.begin(), std::make_move_iterator(parts.begin()), std::make_move_iterator(parts.end()));
}

}  // namespace game
