/*
 * Turns the field map into a list of things to choose from, each with a name to show, a plain name
 * of its own and an action that touches it. ReadField makes one FieldReader per reading, whose
 * Read runs its steps in a fixed order: the steps for places and enemies leave behind flags and
 * joint attacks that later steps use. The functions above the reader name places, measure
 * distances and search the ground ring by ring. The actions run after the reader is gone, so they
 * hold copies or references that can be tested. Between two readings, the free ground offered last
 * is remembered.
 */
#include "model/field/Field.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/FieldCell.h"
#include "core/FieldMove.h"
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/text/Format.h"
#include "data/shown/FieldObjectInfoForUI.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Touch.h"
#include "model/User.h"
#include "model/field/FODIsle.h"
#include "model/field/FODMonster.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectData.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/field/LockRegionManager.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/MyGuild.h"
#include "model/missions/MissionContainer.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "terminal/world/World.h"
#include "ui/hud/GUI_HUDNoticeIcon.h"
#include "ui/hud/GUI_HUDTimedTaskReady.h"
#include "ui/system/GUIDisplayBase.h"
#include "world/WorldObjectManager.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldOrders.h"
#include "world/field/FieldRoot.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOFViewIcon.h"

namespace game {

// Whether a running mission has such a condition. The game only leads to the map, or to a search for any monster.
static bool HasMission(const auto& isIt) {
    // Stops at the first mission that fits. A mission without a table row is passed over, and
    // `isIt` sees the condition of running missions only.
    return std::ranges::any_of(User::MissionContainer().Repository(), [&](const auto& known) {
        const MissionRow* const row = known.second->TblMissionInfo();
        return row && known.second->State == EnumMissionState::MissionProcessing && isIt(row->CompleteCondition);
    });
}
static bool NeedsOutpost() {
    return HasMission([](const ObjID& condition) {
        const auto wanted = condition.Category<EnumMissionCategory>();
        return wanted == EnumMissionCategory::IsleOutPostConstruct || wanted == EnumMissionCategory::IsleOutPostUpgrade;
    });
}
bool IsHunted(const ObjID& monster) {  // a mission requires this very kind
    // The category is compared first, so other places cost no walk through the missions, and a
    // place of another category with the same KIND number can't match.
    return monster.Category() == EnumCategory::Monster && HasMission([&](const ObjID& condition) {
               return condition.Category<EnumMissionCategory>() == EnumMissionCategory::KillMonster &&
                      condition.KIND() == monster.KIND();
           });
}
void TellWhoFights(const ObjID& place, std::string& name) {
    const auto monster = Field::FieldObjectContainer().GetData<FODMonster>(place);
    // Callers pass ids of many sorts. One without monster data, or a monster that several may
    // attack, leaves `name` as it is. Otherwise the note needs work that the lookup finds with
    // `false` but not with `true`.
    if (monster && !monster->IsMultiAttackable() && Util::GetFieldWorkByTargetMonster(place, false) &&
        !Util::GetFieldWorkByTargetMonster(place, true))
        Append(name, OneLine(Util::Text("COMMON_SYSTEM_MESSAGE_ALREADY_OTHERS_BATTLE")), " | ");
}

// Places

// Nearest first: places near the base keep their numbers when others come into sight, since those are farther away.
static std::vector<Ptr<const FieldObjectData>> PlacesByDistance(const FieldCell& base) {
    std::vector<Ptr<const FieldObjectData>> places;
    for (const auto& [id, object] : Field::FieldObjectContainer().Repository()) places.push_back(object);
    std::ranges::sort(places, {}, [&](const auto& place) {
        const FieldCell cell = place->Cell();
        // Equal distances are settled by id, so the order doesn't depend on that of the container.
        // The distance isn't rounded here: 5.1 comes before 5.8, though both are shown as 5 km.
        return std::pair(std::hypot(cell.x - base.x, cell.y - base.y), place->MyObjID);
    });
    return places;
}
static int Kilometres(const FieldCell& from, const FieldCell& to) {  // the same as in the game's windows
    // The cast cuts off the fraction: 3 cells across and 4 up give 5, and a diagonal neighbour at
    // 1.41 gives 1. Two different cells are at least 1 apart, so 0 means the same cell, which
    // AddPlaces relies on to recognise the base.
    return static_cast<int>(std::hypot(to.x - from.x, to.y - from.y));
}
static std::string PositionOf(const FieldCell& cell) {
    return OneLine(Util::GetTextPosition(cell.x, cell.y));
}
std::string TellPlace(const FieldCell& cell) {
    constexpr int kNeighbours = 3;
    std::string nearest;
    int count = 0;
    for (const auto& object : PlacesByDistance(cell)) {
        // Skipped places don't count towards the three neighbours, since `count` goes up only
        // after a name has been added.
        if (!object->IsCreateWorldObject() || object->MyObjID == User::Instance().IsleObjID) continue;
        Append(nearest, *Format("{0} ({1} km)", NameOnField(object->MyObjID), Kilometres(cell, object->Cell())), ", ");
        if (++count == kNeighbours) break;
    }
    const std::string place = PositionOf(cell);
    return nearest.empty() ? place : place + " | " + *Format(Said("nearest to it: {0}"), nearest);
}
const WOFViewCellCluster* TouchedGround() {
    constexpr float kAside = 3;  // the view can't follow to the edge of the map
    const WOFViewCellCluster* const ground = WOFViewCellCluster::Current();
    // Without ground, the zero vector merely keeps this line from reading through null; `isFree`
    // is false then and decides the result.
    const Vec3 way = ground ? ground->object().position() - GameCameraController::CamGroundPosition() : Vec3(0);
    // The same class also shows a building that waits for its place. Its plan names a building
    // then, so it isn't free ground.
    const bool isFree = ground && ground->CurrentPlan().building.IsEmpty();
    // Height (`y`) is left out, as the distance is meant along the ground, which spans x and z.
    return isFree && std::hypot(way.x, way.z) < kAside ? ground : nullptr;
}
// Tries three sources in turn: the fixed words for the player's own base, the name in the game's
// own display data, and at last a word for the category. The last one steps in when the game's
// text has no letter in it or is still a bare text key.
std::string NameOnField(const ObjID& id) {
    if (id == User::Instance().IsleObjID) return Said("Your base");
    constexpr auto kLook = Util::FieldObjectInfoForUI::UIType::UI_00;
    // Enemies that a single player sees are described by a different function than the objects
    // shared by all on the map, so the category has to be known before the data is asked for.
    const bool isForHimAlone = id.Category() == EnumCategory::IsleExploreMonster;
    const auto shown = isForHimAlone ? Util::MakeFieldObjectUIData_PrivatePawn(id, kLook)
                                     : Util::MakeFieldObjectUIData_FieldObject(id, kLook);
    const std::string name = OneLine(Util::Text(shown.Name));
    if (HasLetter(name) && !IsTextKey(name)) return name;
    constexpr std::pair<EnumCategory, std::string_view> kKinds[] = {{EnumCategory::IsleUser, "Base"},
                                                                    {EnumCategory::IsleResource, "Place to gather"},
                                                                    {EnumCategory::IsleOutpost, "Outpost"},
                                                                    {EnumCategory::Mine, "Gem mine"}};
    const EnumCategory category = id.Category();
    const auto* const kind = std::ranges::find(kKinds, category, &std::pair<EnumCategory, std::string_view>::first);
    // A category that isn't in the list is named by its enum name, turned into plain words.
    return kind == std::end(kKinds) ? Said(PlainWords(EnumText(category))) : Said(kind->second);
}
// What the speech bubble above the place says; empty: there is none.
static std::string BubbleOver(const ObjID& march) {
    const WorldPlates* const plates = WorldPlates::Instance();
    const auto* const bubble = plates ? plates->FindHUD<GUI_HUDTimedTaskReady>(march) : nullptr;
    return bubble ? TextOf(*bubble->m_lbl_talk) : std::string();
}
// From far away, the map shows only signs, and the player can switch off some of them. Cities have plates, too.
static bool IsHidden(const ObjID& place) {
    const auto* const sign = dynamic_cast<const WOFViewIcon*>(WorldObjectManager::FindWorldObject(place));
    // A place is hidden only if its world object is an icon that is switched off. If there is no
    // world object, or one of another class such as a model, the cast gives null and the place
    // stays in the list.
    return sign && place.Category() != EnumCategory::City && !sign->icon->object().active();
}

// Free ground

// Looks for the nearest cell that fits, ring by ring.
static std::optional<FieldCell> Nearest(const FieldCell& wanted, int farthest, const auto& fits) {
    // Rings are squares, so "nearest" goes by the larger of the two offsets and not by the
    // straight line: the corner (3, 3), 4.2 away, is tried before (4, 0). Within a ring, lower x
    // comes first, then lower y. A search as far as 15 tries up to 31 * 31 = 961 cells.
    for (int ring = 0; ring <= farthest; ++ring) {
        for (int x = -ring; x <= ring; ++x) {
            // Ring 2 takes five cells in each of the columns -2 and 2, but just y = -2 and y = 2
            // in the three between, 16 in all. In ring 0, x equals the ring, so the step is 1; a
            // step of 2 * 0 would loop forever.
            const int step = std::abs(x) == ring ? 1 : 2 * ring;  // only a ring's first and last columns are full
            for (int y = -ring; y <= ring; y += step) {
                // The search ends with the first cell that fits, and `fits` isn't called again
                // after it. PlaceNear depends on this, because its `fits` moves the building.
                if (const FieldCell cell{wanted.x + x, wanted.y + y}; fits(cell)) return cell;
            }
        }
    }
    return std::nullopt;
}

// What the player moves or builds there covers `middle` and the cells before it. The game's windows measure distances
// to the first of these cells.
struct FreeGround {
    // With (10, 10) as the middle, the ground covers (9, 9), (9, 10), (10, 9) and (10, 10).
    // Touches aim at the middle, while distances and positions are told for First(), here (9, 9).
    FieldCell middle;
    // Chooses the words about the view in AddFreeGround; Elsewhere adds none.
    enum { Elsewhere, BesideView, InView } place = Elsewhere;
    FieldCell First() const { return {middle.x - 1, middle.y - 1}; }
};
static bool IsOpen(const FieldCell& cell) {  // false for rocks and closed regions, and beyond the map
    const FMCell ground = FieldRoot::Instance()->Map->FieldMapData.GetFMCell(cell);
    return !ground.IsObstacle() && !ground.IsNoDeploy() && !Field::LockRegionManager().IsInside(cell);
}
// Whether something can stand there, and a finger would hit nothing else. Guild buildings are large, and so are cities
// with their towers.
static bool IsFree(const FieldCell& place) {
    const auto& [x, y] = place;
    // All four cells must be open, not just the middle. This comes before the walk through the
    // objects, which Nearest may repeat for hundreds of cells.
    if (!IsOpen(place) || !IsOpen({x - 1, y}) || !IsOpen({x, y - 1}) || !IsOpen({x - 1, y - 1})) return false;
    static constexpr EnumCategory kLarge[] = {EnumCategory::GuildBuilding, EnumCategory::City, EnumCategory::CityTower};
    return std::ranges::none_of(Field::FieldObjectContainer().Repository(), [&](const auto& known) {
        const FieldCell cell = known.second->Cell();
        // The distance must reach this value: an object 3 cells straight ahead leaves the place
        // free, one at (2, 2), 2.83 away, does not. Objects without a world object count here as
        // well, though the lists of places leave them out.
        const double room = std::ranges::count(kLarge, known.first.Category()) > 0 ? 8 : 3;
        return std::hypot(cell.x - place.x, cell.y - place.y) < room;
    });
}
// Free ground where the player looks, unless something stands there or the view follows a march; else near the base.
static FreeGround FindFreeGround(const FieldCell& base, const FieldCell& last, bool seesOther) {
    static constexpr FieldCell kWays[] = {{4, -4}, {1, 8}, {0, 12}};
    const Vec3 view = GameCameraController::CamGroundPosition();
    // A touch aims at the middle of the cell, half a cell further on both axes. The view then
    // rests 0.71 from `last`, which is within the limit of 1.
    const bool seesLast = std::hypot(view.x - last.x, view.z - last.y) < 1;  // then it is offered again
    if (const WOFViewCellCluster* const ground = TouchedGround()) {
        // The touched ground gives its first cell, so one is added on both axes to get the middle;
        // this undoes First().
        const FieldCell first = ground->Ground().first;
        return {{first.x + 1, first.y + 1}, FreeGround::InView};
    }
    constexpr int kAtHome = 6, kNear = 15;
    const bool isAway = std::hypot(view.x - base.x, view.z - base.y) > kAtHome;
    if (isAway && !seesOther && GameCameraController::TroopObjID.IsEmpty()) {
        // A view at 20.7 gives 21, so the ground covers 20 and 21 and contains the point looked
        // at. After a touch of cell 21, the view is at 21.5, which would give 22: without `last`,
        // the offer would wander on by a cell with each reading.
        const FieldCell wanted =
            seesLast ? last : FieldCell{static_cast<int>(view.x) + 1, static_cast<int>(view.z) + 1};
        // If nothing within 15 cells is free, the search goes on near the base.
        if (const auto place = Nearest(wanted, kNear, IsFree))
            return {*place, *place == wanted ? FreeGround::InView : FreeGround::BesideView};
    }
    // The fixed spots around the base are tried in this order, so the offer stays the same from
    // one reading to the next as long as the first free one stays free.
    for (const FieldCell& way : kWays) {
        const FieldCell place{base.x + way.x, base.y + way.y};
        if (IsFree(place)) return {place, seesLast && place == last ? FreeGround::InView : FreeGround::Elsewhere};
    }
    // The last resort is a ring search around the base. If that finds nothing either, the first
    // fixed spot is returned untested, so callers get a cell in every case, but not a promise that
    // it is free.
    return {Nearest(base, kNear, IsFree).value_or(FieldCell{base.x + kWays[0].x, base.y + kWays[0].y})};
}
// Places the building as near to `wanted` as possible: an outpost may have taken the ground. False: it can't be built
// anywhere near.
static bool PlaceNear(const WOFViewCellCluster::Plan& plan, const FieldCell& wanted) {
    constexpr int kFarthest = 8;
    // This test has an effect: it puts the building on the cell and then asks whether it overlaps.
    // As Nearest stops at the first fit, the building is already in the right place when the
    // search succeeds.
    const auto fits = [&](const FieldCell& cell) {
        WOFViewCellCluster::Create(plan, cell);
        const auto* const planned = WOFViewCellCluster::Current();
        return planned && !planned->IsCellOverlap();
    };
    if (Nearest(wanted, kFarthest, fits)) return true;
    // After a failed search, the building stands on the last cell tried, 8 further on both axes.
    // This puts it back where it was wanted.
    WOFViewCellCluster::Create(plan, wanted);
    return false;
}

// The map

class FieldReader {
public:
    SeenPart Read() {
        // Without a field root, the part stays empty but for its `about`. The steps below use
        // `m_field` without testing it again.
        if (!m_field) return std::move(m_part);
        AddPlaces();
        AddEnemies();
        // Joint attacks are found while the places are read, but kept apart until now, so that
        // they follow the places and enemies in the list.
        m_part.things.insert(m_part.things.end(), m_rallies.begin(), m_rallies.end());
        AddHarvest();
        // Must come after AddPlaces and AddEnemies, which find out whether he has an outpost and
        // whether something else is in the middle of the view.
        AddFreeGround();
        AddPlans();
        AddZooms();
        // The comma drops what the call returns, so the action reports success whatever comes of
        // it. Other actions below do the same.
        Add(Said("Back home"), "Back home", [] { return Util::BackHome(), true; });
        // Moves the result out, so a reader is good for one reading.
        return std::move(m_part);
    }

private:
    void Add(std::string name, std::string ownName, std::function<bool()> touch) {
        m_part.things.push_back({std::move(name), std::move(ownName), std::move(touch), &m_field->object()});
    }
    std::function<bool()> TouchAt(const FieldCell& cell, const ObjID& id = {}) const {  // the middle of the cell
        // The action may run long after the reading, when the map may be closed. So it holds a
        // reference that it tests first, and copies of the cell and the id.
        return [it = Ref<FieldRoot>(m_field), cell, id] {
            // The map's y is the world's z: cell (10, 20) is touched at (10.5, 0, 20.5).
            return it && Touch(it->object(), {cell.x + 0.5f, 0, cell.y + 0.5f}, id);
        };
    }
    bool IsInMiddle(const FieldCell& cell) const {  // of the view, as after a search
        return std::hypot(m_view.x - cell.x - 0.5f, m_view.z - cell.y - 0.5f) < 1;
    }

    void AddPlaces() {
        for (const auto& object : PlacesByDistance(m_base)) {
            const ObjID& id = object->MyObjID;
            if (!object->IsCreateWorldObject() || IsHidden(id)) continue;
            const FieldCell cell = object->Cell();
            const int far = Kilometres(m_base, cell);
            // Gathers over the whole loop, so one place in the middle of the view is enough.
            // FindFreeGround then won't search around the view.
            m_seesOther |= IsInMiddle(cell);
            // A distance of 0 is that of the base itself, which gets its position instead.
            // `m_looked` brings its own comma, as in "Outpost (12 km, you look at it)".
            std::string name = far > 0
                                   ? *Format("{0} ({1} km{2})", NameOnField(id), far, IsInMiddle(cell) ? m_looked : "")
                                   : *Format("{0} ({1})", Said("Your base"), PositionOf(cell));
            Append(name, BubbleOver(id), " | ");
            if (IsHunted(id)) Append(name, Said("for your mission"), " | ");
            TellWhoFights(id, name);
            const auto outpost = Field::FieldObjectContainer().GetData<FODIsleOutpost>(id);
            if (outpost && outpost->Status == EnumOutpostStatus::None)  // it can't be touched until then
                Append(name, Said("stands once your squads are there"), " | ");
            // The comma keeps both steps under the `if`. The hint about the mission moves from the
            // free ground to his outpost, as AddFreeGround leaves it out once the flag is set.
            if (outpost && Field::FieldObjectContainer().IsMyFieldObject(id)) name += m_wanted, m_hasOutpost = true;
            // The database id tells apart places of the same category. `name` is moved away here,
            // so the lines below must not use it.
            Add(std::move(name), EnumText(id.Category()) + " " + std::to_string(id.DatabaseID()), TouchAt(cell, id));
            const auto rally = Field::FieldTaskContainer().GetActiveLeaderRallyByAttackerID(id);
            if (!rally || !rally->IsShowRallyHeadupUI()) continue;
            // `start` is a copy, because `id` refers into an object that may be gone when the
            // player chooses. The order names the place where the squads gather, not the target.
            const auto join = [start = id] {  // the same as the mark above the gathering squads
                return FieldOrders::Give(eWorldObjectOrder::FieldJoinAttack, start), true;
            };
            m_rallies.push_back({*Format(Said("Joint attack on {0}"), NameOnField(rally->DefenderID)), "Joint attack",
                                 join, &m_field->object()});
        }
    }
    void AddEnemies() {  // those that only this player sees
        for (const auto& [id, pawn] : User::PrivatePawnContainer().Repository()) {
            const FieldCell cell{pawn->PosX, pawn->PosY};
            // Enemies count for the view just like places, so free ground isn't looked for around
            // one that the player has just been led to.
            m_seesOther |= IsInMiddle(cell);
            Add(*Format("{0} ({1} km)", NameOnField(id), Kilometres(m_base, cell)),
                "Enemy " + std::to_string(id.KIND()), TouchAt(cell));
        }
    }
    void AddHarvest() {  // the mark above the guild's mine
        for (const GUIDisplayBase* const window : OpenWindows()) {
            const auto* const notice = dynamic_cast<const GUI_HUDNoticeIcon*>(window);
            if (!notice || !notice->WorldObject() || notice->LastOrder() != eWorldObjectOrder::GemMineHarvest) continue;
            // The button and the mine may both vanish before the player chooses. TouchOver tests
            // the two references and returns false then.
            const auto harvest = [button = Ref<Button>(*notice->m_btnAction),
                                  mine = Ref(notice->WorldObject()->object())] { return TouchOver(mine, button); };
            // Doesn't go through Add, because this thing belongs to the object of the notice and
            // not to that of the map.
            m_part.things.push_back(
                {Said("Take the gems out of your guild's mine"), "GemMineHarvest", harvest, &notice->object()});
        }
    }
    void AddFreeGround() {
        // Outlives the reader, so that the next reading recognises the ground it offered before
        // and can offer it again instead of a neighbouring cell.
        static FieldCell s_offered;
        const FreeGround free = FindFreeGround(m_base, s_offered, m_seesOther);
        s_offered = free.middle;
        const std::string look = free.place == FreeGround::InView       ? m_looked
                                 : free.place == FreeGround::BesideView ? ", " + Said("close to where you look")
                                                                        : "";
        // Distance and position are those of the first cell, the touch is for the middle. For the
        // spot (1, 8) from the base, the first cell is (0, 7), so the name says 7 km, not 8.
        Add(*Format("{0} ({1} km, {2}{3}){4}", Said("Free ground"), Kilometres(m_base, free.First()),
                    PositionOf(free.First()), look, m_hasOutpost ? "" : m_wanted),
            "Free ground", TouchAt(free.middle));
    }
    // A new building first stands where the player looks. On a phone, he would drag it to free ground.
    void AddPlans() {
        const FieldCell beside{m_base.x + 4, m_base.y - 4};  // his guild's land may lie elsewhere
        const WOFViewCellCluster* const planned = WOFViewCellCluster::Current();
        if (planned && !planned->CurrentPlan().building.IsEmpty()) {
            const std::string_view rest =
                planned->IsCellOverlap() ? "it can't be built where it is" : "it can be built where it is";
            // Position and plan are copied now, since PlaceNear creates the building anew and the
            // one read here needn't exist any longer.
            Add(Said("Place it on free ground") + Mark(rest), "Place it",
                [beside, now = planned->object().position(), plan = planned->CurrentPlan()] {
                    // Starts where the building stands, so it stays there if it fits. Only if
                    // nothing within 8 cells does, the search starts again beside the base.
                    if (!PlaceNear(plan, {static_cast<int>(now.x), static_cast<int>(now.z)})) PlaceNear(plan, beside);
                    return true;
                });
        }
        constexpr auto kHeadquarters = EnumGuildBuildingKind::Headquarters;
        // Membership is checked before the rules are asked, and the offer is made only if they
        // give no reason against it.
        if (!MyGuild::Exists() ||
            GuildManager::CanBuildBuilding(kHeadquarters).reason != GuildManager::FailedReason::NONE)
            return;
        Add(Said("Place a headquarters"), "Place a headquarters", [beside] {
            // No building stands on the map yet, so there is no earlier position to begin with,
            // and the search starts beside the base.
            PlaceNear({WOFViewCellCluster::BUILD, ObjID(EnumCategory::GuildBuilding, kHeadquarters), 1}, beside);
            return true;
        });
    }

    // From far away, icons show all that is near the base. From the farthest, the server tells of cities everywhere.
    void AddZooms() {
        constexpr float kZoomFar = 100;
        const auto add = [this](std::string_view name, float zoom) {
            // The action holds just the number, not the reader, which is gone by the time it runs.
            Add(Said(name), std::string(name), [zoom] { return GameCameraController::SetTargetZoom(zoom), true; });
        };
        if (SeamlessManager::ShowsModels()) return add("See it from far away", kZoomFar);
        add("See it from nearby", SeamlessManager::ZoomNear);
        // Marks the thing added last, so this has to follow the call right above, before another
        // zoom is added.
        m_part.things.back().extra = Extra::SeeFromNearby;
        if (SeamlessManager::LODType() == EnumLODType::LOD_1)
            add("See it from farther still", SeamlessManager::ZoomMax);
    }

    SeenPart m_part{.about = "map"};
    // A plain pointer is enough while the reader works. Actions that run later take a Ref of it
    // instead.
    FieldRoot* const m_field = FieldRoot::Instance();
    const FieldCell m_base{User::Instance().PosX, User::Instance().PosY};
    const Vec3 m_view = GameCameraController::CamGroundPosition();
    const std::string m_looked =
        ", " + Said(SeamlessManager::ShowsModels()                     ? "you look at it"
                    : SeamlessManager::LODType() == EnumLODType::LOD_1 ? "you look at it from far away"
                                                                       : "you look at it from the farthest");
    // Worked out once per reading, since it walks through the missions; empty if none asks for an
    // outpost, so it can be added without a test.
    const std::string m_wanted = NeedsOutpost() ? " | " + Said("for your mission") : "";
    std::vector<Thing> m_rallies;
    bool m_hasOutpost = false, m_seesOther = false;
};
SeenPart ReadField() {
    return FieldReader().Read();
}

}  // namespace game
