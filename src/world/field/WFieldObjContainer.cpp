/*
 * Keeps one view, a model or an icon, for each field object that is to be seen, and removes it
 * when that ends. In each frame update builds a Sight from the camera, drops views that no longer
 * pass its tests, and makes a limited number of new ones from the records in FieldObjectContainer.
 * Between frames, events refresh views, replace those that need another asset, or are passed on to
 * the view concerned. m_views, found through s_instance, is what these paths share: Make and
 * Remove are where it gains and loses entries. The container also holds the target mark and the
 * area effect.
 */
#include "world/field/WFieldObjContainer.h"

#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "data/assets/MakeModel.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "engine/Camera.h"
#include "engine/CameraView.h"
#include "events/FieldEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/GuildAreas.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/player/UserBaseData.h"
#include "world/WorldObjectManager.h"
#include "world/WorldPlates.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/field/FieldKinds.h"
#include "world/field/FieldPawnViews.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOFViewCity.h"
#include "world/field/WOFViewGuildBuilding.h"
#include "world/field/WOFViewIcon.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

// Spreads the work when many objects come into view at once: 70 new ones take three frames, with
// 30, 30 and 10.
static constexpr std::size_t kNewInAFrame = 30;
static constexpr double kTargetSeconds = 3;

// Cities and their towers have a view even off the screen: it moves the camera there when they fall.
static bool IsOfCity(const ObjID& id) {
    return id.Category() == EnumCategory::City || id.Category() == EnumCategory::CityTower;
}
// Cities and their towers are large enough to be shown as models until they have an icon.
static bool IsModel(const ObjID& id) {
    if (SeamlessManager::ShowsModels()) return true;
    return IsOfCity(id) && (SeamlessManager::LODType() == EnumLODType::LOD_1 || !SeamlessManager::CheckHUDSet(id).icon);
}

// What the field's view shows in this frame.
class WFieldObjContainer::Sight {
public:
    // Takes everything from the camera once, so that all objects of a frame are judged by the same
    // view.
    explicit Sight(const Camera& camera)
        : m_view(camera),
          m_screen(GraphicSetting::FieldScreenRect()),
          m_shown(ShownBy(camera)),
          m_ground(GameCameraController::CamGroundPosition()),
          m_around(SeamlessManager::AroundOf({static_cast<int>(m_ground.x), static_cast<int>(m_ground.z)})),
          m_isMyServer(WorldObjectManager::isSawMyServer()) {}

    // Whether objects of its category are shown from the current distance.
    static bool Shows(const ObjID& id) {
        return SeamlessManager::IsSetWOController(SeamlessManager::ObjectShowLevel(), id.Category());
    }
    // Whether the object can have a view at all from here, wherever on the screen it is. Its
    // category needs an entry in the field kinds, because Make and AssetOf use that entry
    // unchecked for models.
    bool Knows(const FieldObjectData& object) const {
        const ObjID& id = object.MyObjID;
        if (!m_around.Holds(object.Cell()) || !FindFieldKind(id.Category()) || !object.IsCreateWorldObject())
            return false;
        if (!m_isMyServer && id.DatabaseID() == User::ObjID().DatabaseID()) return false;  // the player isn't there
        // Objects outside the detail that the current eyesight level covers are left out, unless
        // they are global.
        if (!IsObjectFromServer(Field::Instance().EyesightLOD(), id) && !FieldObjectContainer::IsGlobal(object))
            return false;
        // Without a model there has to be an icon, or a view would have nothing to show.
        return IsModel(id) || SeamlessManager::CheckHUDSet(object).icon;
    }
    // A quick test that rules out most objects.
    bool IsNear(const FieldObjectData& object) const {
        // Tests against the rectangle on the ground. That rectangle may be larger than what the
        // screen shows, so Comes still has to decide.
        const Vec3 place = Place(object);
        return m_shown.contains({place.x, place.z});
    }
    // A view appears within a smaller area than the one in which it stays, so that nothing flickers.
    bool Comes(const FieldObjectData& object) const {
        const Vec3 at = m_view.toViewport(Place(object));
        // The margin is a part of the view's width and height: with 0.1, a view comes between 0.1
        // and 0.9.
        const float edge = CLIENT_FIELD_SETTING::SEAMLESS_CULLING_UI_OVERLAP;
        return at.z > 0 && edge < at.x && at.x < 1 - edge && edge < at.y && at.y < 1 - edge;
    }
    bool Stays(const FieldObjectData& object) const {
        const Vec3 at = m_view.toScreen(Place(object));
        return at.z > 0 && m_screen.contains({at.x, at.y});
    }

private:
    // The smallest rectangle around the ground that is on the screen.
    static Rect ShownBy(const Camera& camera) {
        // Starts with the bounds swapped, so that the corners below pull them apart to their real
        // places.
        Vec2 low(FieldCell::kMapSize), high(0);
        const Rect& part = camera.viewport;
        for (const Vec2& corner :
             {Vec2(part.x, part.y), {part.right(), part.y}, {part.x, part.top()}, {part.right(), part.top()}}) {
            // The camera's viewport is given in parts of the screen, while the ray needs pixels.
            const Ray ray = camera.screenPointToRay(corner * screenSize());
            if (ray.direction.y >= 0) return {0, 0, FieldCell::kMapSize, FieldCell::kMapSize};  // up to the horizon
            // Follows the ray down to height 0. From height 10 with a direction of -0.5 in y, the
            // quotient is -20, and subtracting it moves 20 steps along the ray.
            const Vec3 ground = ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
            low = min(low, {ground.x, ground.z});
            high = max(high, {ground.x, ground.z});
        }
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }

    // The middle of the object. If it claims land: the point of that land nearest to the view.
    Vec3 Place(const FieldObjectData& object) const {
        // A record's position is the low corner of the object: at PosX 10 with a volume of 3, the
        // middle is at 11.5.
        const float half = static_cast<float>(VolumeOf(object.MyObjID)) / 2;
        const Vec3 middle(static_cast<float>(object.PosX) + half, 0, static_cast<float>(object.PosY) + half);
        if (!Util::IsRegionCreateObject(object.MyObjID)) return middle;
        // Half the diagonal of the square of land, plus 5 cells, so the circle also covers the
        // corners. A region size of 20 gives about 19.1.
        const float reach =
            static_cast<float>(Util::GetRegionSize(object.MyObjID)) / 2 * std::numbers::sqrt2_v<float> + 5;
        const Vec3 way = m_ground - middle;
        const float distance = length(way);
        // With the view within reach, the object counts as being right there, so a large territory
        // stays in view while its middle is far off the screen. This case also keeps a distance of
        // 0 out of the division.
        return distance <= reach ? m_ground : middle + way * (reach / distance);
    }

    const CameraView m_view;
    Rect m_screen, m_shown;
    // Has to be declared before m_around, whose initial value is computed from it: members are
    // initialized in the order of their declaration.
    Vec3 m_ground;
    CellRect m_around;
    bool m_isMyServer;
};

void WFieldObjContainer::update() {
    const Camera* const camera = GameCameraController::GetCamera(CameraLayerType::C1);
    if (!camera) return;
    const Sight sight(*camera);
    const FieldObjectContainer& objects = Field::FieldObjectContainer();
    // Remove erases from m_views, which must not happen while the loop below runs over it, so the
    // IDs are collected first.
    std::vector<ObjID> gone;
    std::vector<Ptr<const FieldObjectData>> come;
    for (const auto& [id, view] : m_views) {
        const auto record = objects.GetData(id);
        const bool isOnScreen = record && sight.Stays(*record);
        // Cities, their towers and global objects keep their view off the screen too. It still
        // goes if the object's category isn't shown at this level or Knows rejects it.
        const bool isKept = isOnScreen || IsOfCity(id) || (record && FieldObjectContainer::IsGlobal(*record));
        // The test for a missing record has to come before Knows, which dereferences it.
        if (!record || !isKept || !sight.Shows(id) || !sight.Knows(*record)) {
            // A view that stays is refreshed only when it enters or leaves the screen, not in each
            // frame.
            gone.push_back(id);
        } else if (std::exchange(view->m_isOnScreen, isOnScreen) != isOnScreen) {
            view->Refresh();
        }
    }
    for (const ObjID& id : gone) Remove(id);
    for (const auto& [id, record] : objects.Repository()) {
        // The rest isn't lost: objects without a view are looked for again in the next frame.
        if (come.size() == kNewInAFrame) break;
        const bool isOfCity = IsOfCity(id);
        // Nearly all objects are skipped here.
        if (!sight.Shows(id) || !(isOfCity || sight.IsNear(*record)) || m_views.contains(id)) continue;
        // The costlier tests come last, for the few objects that are near and have no view yet.
        if ((isOfCity || sight.Comes(*record)) && sight.Knows(*record)) come.push_back(record);
    }
    for (const auto& record : come) Make(record);
}

static std::string AssetOf(const FieldObjectData& record) {
    // Depends on the show level as well as on the record, which is how a change of level replaces
    // models by icons. All icons share one asset.
    return IsModel(record.MyObjID) ? FindFieldKind(record.MyObjID.Category())->asset(record) : "fov_etc_icon";
}
// Tells listeners that ground on the field has become free, or is taken now.
static void TellGround() {
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_WORLD_OBJECT_FIELD_CELL_DATA);
}
void WFieldObjContainer::Make(const Ptr<const FieldObjectData>& record) {
    const std::string asset = AssetOf(*record);
    const bool isModel = IsModel(record->MyObjID);
    // Only the models of guild buildings are of the GUILD type; their icon is of the FIELD type
    // like the others.
    const bool isOfGuild = record->MyObjID.Category() == EnumCategory::GuildBuilding && isModel;
    const auto type = isOfGuild ? GamePath::eAssetType::GUILD : GamePath::eAssetType::FIELD;
    SceneObject& model = MakeModel(type, asset, object());
    model.localPosition = {record->PosX, 0, record->PosY};
    const int volume = VolumeOf(record->MyObjID);
    Util::MakeTouchable(model, Vec3(volume));
    WOViewField& view =
        isModel ? FindFieldKind(record->MyObjID.Category())->addView(model) : model.getOrAdd<WOFViewIcon>();
    // The record, asset and volume are set, and the view is entered in m_views, before ScaleTo and
    // Refresh run on it.
    view.m_record = record;
    // Kept so that OnChanged can tell whether the record now needs another asset.
    view.m_asset = asset;
    view.m_volume = volume;
    m_views[record->MyObjID] = view;
    // onCurZoom reports only changes, so a new view has to be given the current zoom here.
    view.ScaleTo(GameCameraController::Find<CamComponent_Seamless>().CurZoom());
    view.Refresh();
    TellGround();
}
void WFieldObjContainer::Remove(const ObjID& id, bool isGone) {
    const Ref<WOViewField> view = FindFieldObject(id);
    // Erased before the view has left: look-ups and events no longer reach it, and the ID is free
    // for a new view. The reference taken above is what still leads to the object.
    m_views.erase(id);
    if (!view) return;
    TellGround();
    // Only an object that is really gone takes its leave, for as long as Leave returns. One that
    // is merely out of sight, or needs another asset, is destroyed at once.
    const double seconds = isGone ? view->Leave() : 0;
    view->CloseHUDs();
    if (seconds <= 0) return destroy(view->object());
    view->after(seconds, [view] { destroy(view->object()); });
}

// Takes over the changed record. If another level, skin or neighbour means another asset, the view goes, and the next
// frame makes a new one.
void WFieldObjContainer::OnChanged(const ObjID& id) {
    WOViewField* const view = FindFieldObject(id);
    const auto record = Field::FieldObjectContainer().GetData(id);
    // A view whose record is missing is left alone here; update removes it.
    if (!view || !record) return;
    view->m_record = record;
    const Vec3 place(record->PosX, 0, record->PosY);
    // The ground changes only if the object has moved, so other changes of the record don't tell
    // the listeners.
    if (std::exchange(view->object().localPosition, place) != place) TellGround();
    AssetOf(*record) == view->m_asset ? view->Refresh() : Remove(id);
}
void WFieldObjContainer::Forget(const ObjID& id) {
    if (s_instance) s_instance->Remove(id);
}
void WFieldObjContainer::RefreshAll() {
    if (!s_instance) return;
    // OnChanged can remove a view, which would disturb a loop over m_views itself; a copy of the
    // IDs avoids that.
    std::vector<ObjID> all;
    for (const auto& [id, view] : s_instance->m_views) all.push_back(id);
    for (const ObjID& id : all) s_instance->OnChanged(id);
}

// Events

void WFieldObjContainer::awake() {
    using namespace GameEvent::ID;
    // Until this is set, the static functions find nothing and do nothing.
    s_instance = *this;
    SeamlessManager::ShowLevelChanged.add({*this, [](const ZoomParam&) {
                                               WorldPlates* const plates = WorldPlates::Instance();
                                               if (plates && !SeamlessManager::ShowsModels())
                                                   plates->CloseFieldObjectMenu();
                                               WOFViewCellCluster::Remove();
                                               // The level is already the new one, so views whose
                                               // asset differs at this level are removed here and
                                               // made anew by update.
                                               RefreshAll();
                                           }});
    SeamlessManager::ActiveIconsChanged.add({*this, [] { RefreshAll(); }});
    // Sizes follow each change of zoom, even within a level, because icon sizes are blended
    // between the levels' ends.
    CamComponent_Seamless::onCurZoom.add({*this, [this](float zoom) {
                                              for (const auto& [id, view] : m_views) view->ScaleTo(zoom);
                                          }});
    Hear(this, &WFieldObjContainer::OnObjects);
    Hear(this, &WFieldObjContainer::OnGuildBuildings);
    Hear(this, &WFieldObjContainer::OnMarches);
    Hear(this, &WFieldObjContainer::OnMarchAtMe);
    Hear(this, &WFieldObjContainer::OnTarget);
    // Events that change who belongs to whom, or whose land it is, are rare and concern nearly all views.
    const auto refreshAll = [](std::string_view, const EventParam&) { RefreshAll(); };
    GameEventHandler::Instance().Dispatcher().AttachListener(
        {*this, refreshAll}, eEventPriority::Lowest,
        {DISPATCH_FIELD_OBJECT_MY_ISLE_FORCE_MOVE, DISPATCH_FIELD_OBJECT_MY_ISLE_TASK_MOVE, DATA_BASE_INFO_USER::ID,
         DATA_BASE_INFO_GUILD_BUILDING_STATUS::ID});
    const auto refreshLater = [](const EventIDs&) { RefreshAll(); };
    GameEventHandler::Instance().Updater().AttachListener(
        {*this, refreshLater}, eEventPriority::Normal,
        {UPDATE_DATA_BASE_INFO_GUILD_JOIN, UPDATE_DATA_BASE_INFO_GUILD_QUIT});

    Tell(FIELD_MISSILE_ATTACK::ID, &FIELD_MISSILE_ATTACK::ShooterID);
    Tell(UI_SHOW_GUILD_TAX_GAIN_EFFECT::ID, &UI_SHOW_GUILD_TAX_GAIN_EFFECT::TargetOID);
    Tell(FIELD_CITYTOWER_MISSILE_ATTACK::ID, &FIELD_CITYTOWER_MISSILE_ATTACK::TowerID);
    // Two fields are named, so both the mine and the guild's headquarters hear of the harvest.
    Tell(FIELD_GUILD_GEM_MINE_HARVEST::ID, &FIELD_GUILD_GEM_MINE_HARVEST::MineID,
         &FIELD_GUILD_GEM_MINE_HARVEST::GuildHeadQuarterID);
    Tell(FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER::ID, &FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER::MineID,
         &FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER::GuildHeadQuarterID);
    Tell(DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION::ID,
         &DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION::buildingID);
    // This event goes to the view of the player's own base, if there is one at the moment.
    const auto tellMine = [](std::string_view id, const EventParam& param) {
        if (WOViewField* const mine = FindFieldObject(User::Instance().IsleObjID)) mine->OnGameEvent(id, param);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener({*this, tellMine}, eEventPriority::Lowest,
                                                             {FIELD_DUMMY_TASK_FINISH_NFY});
}

// Passes an event on to the views of the objects that the given fields name.
template <class Event, class... More>
void WFieldObjContainer::Tell(std::string_view eventID, ObjID Event::*first, More... more) {
    const auto tell = [=](std::string_view id, const EventParam& param) {
        const Event* const event = param.As<Event>();
        // Does nothing if the parameter isn't of the type whose fields are to be read.
        if (!event) return;
        // Reads each given field from the event. IDs without a view are passed over; if two fields
        // name the same object, its view is told twice.
        for (const ObjID& whom : {event->*first, event->*more...}) {
            if (WOViewField* const view = FindFieldObject(whom)) view->OnGameEvent(id, param);
        }
    };
    GameEventHandler::Instance().Dispatcher().AttachListener({*this, tell}, eEventPriority::Lowest, {eventID});
}

void WFieldObjContainer::OnObjects(const DATA_BASE_INFO_FIELD_OBJECT& changed) {
    for (const auto& [id, change] : changed.foDataChanged) {
        if (WOViewField* const view = FindFieldObject(id)) {
            // Has to come before the removal below, after which the view can't be found any more.
            view->OnGameEvent(changed.ID, changed);
            WOFViewCity::ShowFall(*view, changed);
        }
        // Passing true lets the view take its leave, as the object itself has gone from the field.
        change.removed ? Remove(id, true) : OnChanged(id);
        if (change.data && WOFViewGuildBuilding::IsWall(id)) OnWallChanged(*change.data);
    }
}
// The walls beside this one join it, or no longer do.
void WFieldObjContainer::OnWallChanged(const FieldObjectData& wall) {
    // Only the four cells that share a side count, not the diagonal ones.
    for (const FieldCell side : {FieldCell{-1, 0}, {0, -1}, {0, 1}, {1, 0}}) {
        WOViewField* const beside = FindFieldObject({wall.PosX + side.x, wall.PosY + side.y});
        // OnChanged works out the asset anew. If the wall now needs another piece, its view is
        // replaced; otherwise it is just refreshed.
        if (beside && WOFViewGuildBuilding::IsWall(beside->OID())) OnChanged(beside->OID());
    }
}
void WFieldObjContainer::OnGuildBuildings(const DATA_BASE_INFO_GUILD_BUILDING& changed) {
    for (const auto& [id, now] : changed.dicCurrData) OnChanged(id);  // their construction may have progressed
}
void WFieldObjContainer::OnMarches(const DATA_BASE_INFO_FIELDTASK& changed) {
    for (const auto& [id, march] : changed.dicChangedData) {
        // An entry may have no march in it, and then names nobody to refresh.
        if (!march) continue;
        // What a view shows may depend on marches, so both ends and the rally point are refreshed.
        // OnChanged ignores those without a view.
        for (const ObjID& side : {march->AttackerID, march->DefenderID, march->RallyPointID}) OnChanged(side);
    }
}

// Tells the view at the other end of a march from or to the player's base.
void WFieldObjContainer::OnMarchAtMe(const DATA_BASE_INFO_FIELDTASK_AFFECT_ME& changed) {
    const auto march = Field::FieldTaskContainer().GetData(changed.fieldTaskID);
    if (!march) return;
    const ObjID& mine = changed.attackedMe ? march->DefenderID : march->AttackerID;
    const ObjID& other = changed.attackedMe ? march->AttackerID : march->DefenderID;
    // Goes on only if the side named as the player's really is his current base.
    WOViewField* const view = mine == User::Instance().IsleObjID ? FindFieldObject(other) : nullptr;
    if (view) view->OnGameEvent(changed.ID, changed);
}

// There is only one target mark on the field: it moves to the monster or resource that the player looks for next.
void WFieldObjContainer::OnTarget(const FIELD_OBJECT_TARGETING_SHOW& event) {
    constexpr EnumCategory kMarked[] = {EnumCategory::Monster, EnumCategory::IsleResource,
                                        EnumCategory::IsleExploreMonster};
    // The old mark goes first, even if the new target turns out to have no view or a category that
    // isn't marked.
    m_target.Hide();
    WOViewField* const view = FindFieldObject(event.TargetOID);
    IWorldObjUI* const pawn = FieldPawnViews::Find(event.TargetOID);
    if ((!view && !pawn) || !std::ranges::count(kMarked, event.TargetOID.Category())) return;
    // A view on the field is preferred to a pawn and carries the mark at its Center; a pawn
    // carries it at its own object.
    m_target.Show(CLIENT_EFFECT_INFO::BASE_FIELDOBJECT_TARGET_EFFECT_KIND, view ? *view->Center : pawn->object());
    // Ends the countdown of the previous mark. Otherwise a target chosen 2 seconds after another
    // would lose its mark after 1 second instead of 3.
    m_targetEnd.end();
    m_targetEnd = after(kTargetSeconds, [] { HideTarget(); });
    if (view) view->OnGameEvent(event.ID, event);
}
void WFieldObjContainer::HideTarget() {
    if (s_instance) s_instance->m_target.Hide();
}

void WFieldObjContainer::ShowArea(std::int64_t effect, SceneObject& at, float scale) {
    if (!s_instance) return;
    // There is one area effect at a time, so showing a new one replaces the last.
    s_instance->m_area.Hide();
    s_instance->m_area.Show(effect, at, {.keepsSize = true});
    // The effect may have no entity at this point. The scale applies along the ground only; the
    // height stays 1.
    if (EffectEntity* const area = s_instance->m_area.Entity()) area->object().localScale = {scale, 1, scale};
}
void WFieldObjContainer::HideArea() {
    if (s_instance) s_instance->m_area.Hide();
}

// Look-ups

WOViewField* WFieldObjContainer::FindFieldObject(const ObjID& id) {
    // Null means that there is no container or no view at present; the object itself may still
    // exist in the field's data.
    if (!s_instance) return nullptr;
    const auto found = s_instance->m_views.find(id);
    return found == s_instance->m_views.end() ? nullptr : found->second.get();
}
template <class Wanted>
static WOViewField* First(const HashMap<ObjID, Ref<WOViewField>>& views, const Wanted& wanted) {
    // Goes through the views one by one, unlike the look-up by ID. If several match, the first in
    // the map's order is returned.
    const auto found = std::ranges::find_if(views, [&](const auto& each) { return wanted(*each.second); });
    return found == views.end() ? nullptr : found->second.get();
}
WOViewField* WFieldObjContainer::FindFieldObject(FieldCell cell) {
    // Matches only the cell in the object's record. For a large object, its other cells are found
    // by OccupiedBy, which tests the whole ground of the view.
    const auto stands = [=](const WOViewField& view) { return view.Record().Cell() == cell; };
    return s_instance ? First(s_instance->m_views, stands) : nullptr;
}
WOViewField* WFieldObjContainer::OccupiedBy(FieldCell cell) {
    const auto covers = [=](const WOViewField& view) { return view.Ground().Holds(cell); };
    return s_instance ? First(s_instance->m_views, covers) : nullptr;
}

}  // namespace game
