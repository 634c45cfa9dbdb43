/*
 * Turns the zoom of the field's view into one of four show levels and answers from it what is
 * drawn, how large and for which cells. RefreshLOD sets the level, which is shared static state,
 * and then updates the camera component, the shader values and the listeners. Most look-ups read
 * that level, so they describe the last refreshed zoom; those that take a zoom of their own, such
 * as GetScale, work from the limits in the same table.
 */
#include "world/field/SeamlessManager.h"

#include <algorithm>
#include <cmath>

#include "data/rows/ResourcePoint.h"
#include "data/tables/CLIENT_HUD_TRANSFORM_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Renderer.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildRelations.h"
#include "ui/field/GUI_FieldZoomBar.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

struct ShowLevel {
    float zoom;  // the level ends at this zoom
    int sector;  // cells along each side of the sectors in which objects come and go
    EnumLODType lod;
    float hudScale;
};
// Must stay sorted by zoom, as RefreshLOD takes the first level whose limit isn't exceeded: zoom
// 120 gives level 1, and 121 gives level 2. GetScale also relies on there being as many levels as
// sizes in ScaleData.
static constexpr ShowLevel kShowLevels[] = {
    {50, 64, EnumLODType::LOD_1, 0},
    {120, 128, EnumLODType::LOD_1, 0.05f},
    {300, 256, EnumLODType::LOD_2, 0.15f},
    {SeamlessManager::ZoomMax, 512, EnumLODType::LOD_3, 0.3f},
};
static int s_showLevel = 0;
static SeamlessManager::ActiveIcon s_activeIcons;

void SeamlessManager::RefreshLOD(float zoom) {
    const auto* const level =
        std::ranges::find_if(kShowLevels, [=](const ShowLevel& each) { return zoom <= each.zoom; });
    // A zoom beyond the last limit finds no level and would give the index 4; it is held at 3.
    const int now = std::min(static_cast<int>(level - kShowLevels), static_cast<int>(std::size(kShowLevels)) - 1);
    // The new level is stored before anything else happens, because ShowsModels and the listeners
    // below read it.
    const int old = std::exchange(s_showLevel, now);
    if (auto* const view = dynamic_cast<CamComponent_Seamless*>(GameCameraController::CurCamComponet())) {
        view->ShowsIcons = !ShowsModels();
        view->ZoomSpeed = GetZoomSpeedData(zoom);
        SceneObject* const effects = view->object().find("fxFieldEnv");  // optional in its template: dust, clouds
        if (effects) effects->setActive(now < 2);
    }
    const bool isDark = now > 1;  // _G_FieldDarkValue also has the time of the change
    // Written only when the view crosses between levels 1 and 2. Writing it on each refresh would
    // restart the time of the change. The comparison reads as isDark != (old > 1).
    if (isDark != old > 1) {
        engine::globalShaderValues["_G_FieldDarkValue"] = Vec4(GraphicSetting::ElapsedTime(), isDark ? 1 : 0, 0, 0);
    }
    engine::globalShaderValues["DETAIL_GROUND"] = ShowsModels() ? 1.0f : 0.0f;
    // Listeners hear of changes of level only, not of each zoom. They can already ask for the new
    // level here.
    if (old != now) ShowLevelChanged(ZoomParam{zoom, old, now});
    if (!ShowsModels()) GUI_FieldZoomBar::ShowZoom();
}

int SeamlessManager::ObjectShowLevel() {
    return s_showLevel;
}
EnumLODType SeamlessManager::LODType() {
    return kShowLevels[s_showLevel].lod;
}
EnumLODViewType SeamlessManager::LODViewType() {
    return ShowsModels() ? EnumLODViewType::Model : EnumLODViewType::Icon;
}
float SeamlessManager::GetHudScale() {
    return kShowLevels[s_showLevel].hudScale;
}
static float PartOf(float zoom, float nearest, float farthest) {
    return std::clamp((zoom - nearest) / (farthest - nearest), 0.0f, 1.0f);
}
float SeamlessManager::GetRatioByZoom(float zoom) {
    return PartOf(zoom, ZoomMin, ZoomMax);
}
float SeamlessManager::GetCloudRatio(float zoom) {
    // Rises from 0 at zoom 27.5 to 1 at zoom 50, where the models end; 38.75 gives 0.5. At the
    // icon levels there are no clouds.
    return ShowsModels() ? PartOf(zoom, ZoomNear, kShowLevels[0].zoom) : 0;
}
float SeamlessManager::ObjectShowOffset() {
    // A quarter of a sector, so 16 cells at level 0 and 128 at level 3.
    return static_cast<float>(kShowLevels[s_showLevel].sector) / 4;
}
CellRect SeamlessManager::AroundOf(FieldCell cell) {
    const int sector = kShowLevels[s_showLevel].sector;
    const FieldCell inside = cell.Clipped();
    // Integer division finds the corner of the sector: with sectors of 64, x = 100 gives 64. The
    // result is therefore the same for all cells of a sector, and changes only when the view
    // enters another one. The sector is then grown by its own size, so that its surroundings are
    // included.
    return CellRect{{inside.x / sector * sector, inside.y / sector * sector}, sector, sector}.Grown(sector).Clipped();
}

float SeamlessManager::GetZoomSpeedData(float zoom) {
    float last = 0;
    for (const ZoomSpeedData& range : ZoomSpeeds) {
        // Limits have to rise from entry to entry. The first one that doesn't, such as an unused
        // entry with limit 0, ends the search, and the speed is 1.
        if (range.RangeLimit <= last) break;
        last = range.RangeLimit;
        // A speed of 0 or less would stop or reverse the zoom, so 1 is used instead.
        if (zoom <= last) return range.Speed > 0 ? range.Speed : 1;
    }
    return 1;
}
std::span<ScaleData, 8> SeamlessManager::Scale_Data() {
    using enum EnumCategory;
    // The one copy that GetScale reads. The span refers to it directly, so a change made through
    // it takes effect at the next GetScale.
    static std::array<ScaleData, 8> scales{
        {{IsleUser}, {IsleOutpost}, {GuildBuilding}, {City}, {CityTower}, {Mine}, {IsleResource}, {Monster}}};
    return scales;
}
float SeamlessManager::GetScale(const ObjID& id, float zoom) {
    if (zoom <= kShowLevels[0].zoom) return 1;  // models keep their size
    const auto scales = Scale_Data();
    // Gold mines use the size of mines, whatever category their ID has.
    const auto row =
        std::ranges::find(scales, Util::IsGoldMine(id) ? EnumCategory::Mine : id.Category(), &ScaleData::Category);
    if (row == scales.end()) return 1;
    for (std::size_t i = 1; i < row->Scales.size(); ++i) {
        const float from = kShowLevels[i - 1].zoom, to = kShowLevels[i].zoom;
        if (zoom <= to) {
            // Blends between the sizes at both ends of the level. With sizes 1 and 2 at zooms 50
            // and 120, zoom 85 is halfway and gives 1.5.
            return std::lerp(row->Scales[i - 1], row->Scales[i], PartOf(zoom, from, to));
        }
    }
    return row->Scales.back();
}

bool SeamlessManager::IsSetWOController(int showLevel, EnumCategory category) {
    switch (category) {
        case EnumCategory::User:
        case EnumCategory::IsleUser:
        case EnumCategory::GuildBuilding:
        case EnumCategory::IsleOutpost:
        case EnumCategory::City:
        case EnumCategory::CityTower:
            return true;
        case EnumCategory::Monster:
        case EnumCategory::IsleResource:
            // Shown at levels 0 and 1, so up to zoom 120; mines below stay one level longer, up to
            // 300.
            return showLevel < 2;
        case EnumCategory::Mine:
            return showLevel < 3;
        // A new category stays hidden at each level until it is listed above.
        default:
            return false;
    }
}

static EnumOwnerType OwnerOf(const FieldObjectContainer& objects, const FieldObjectData& object) {
    const ObjID& id = object.MyObjID;
    switch (id.Category()) {
        case EnumCategory::Monster:
            return COMMON_MONSTER_INFO::Instance().IsEmpire(static_cast<std::int64_t>(id.KIND()))
                       ? EnumOwnerType::AI
                       : EnumOwnerType::Other;
        case EnumCategory::IsleUser:
        case EnumCategory::IsleOutpost:
            // The order matters: only global objects can be the player's own, wanted or the
            // guild's. What is left after the two tests below counts as the guild's.
            if (!FieldObjectContainer::IsGlobal(object)) return EnumOwnerType::Other;
            if (objects.IsMyFieldObject(id)) return EnumOwnerType::Mine;
            return objects.IsWantedFieldObject(id) ? EnumOwnerType::Wanted : EnumOwnerType::Guild;
        case EnumCategory::GuildBuilding:
            if (static_cast<const FODGuildBuilding&>(object).IsAI) return EnumOwnerType::AI;
            return GuildRelations::IsBuildingInField(id) ? EnumOwnerType::Guild : EnumOwnerType::Other;
        default:
            return EnumOwnerType::Other;
    }
}
CLIENT_SEAMLESS_HUD_INFO::ShownHud SeamlessManager::CheckHUDSet(const ObjID& id) {
    const auto object = Field::FieldObjectContainer().GetData(id);
    // Without a record nothing is shown over the object.
    return object ? CheckHUDSet(*object) : CLIENT_SEAMLESS_HUD_INFO::ShownHud();
}
CLIENT_SEAMLESS_HUD_INFO::ShownHud SeamlessManager::CheckHUDSet(const FieldObjectData& object) {
    const ObjID& id = object.MyObjID;
    if (ShowsModels() || id.Category() == EnumCategory::CityTower) return {};  // towers belong to their city's icon
    return CLIENT_SEAMLESS_HUD_INFO::Instance().CheckHudSet(s_showLevel, id.Category(),
                                                            static_cast<std::int64_t>(id.KIND()),
                                                            OwnerOf(Field::FieldObjectContainer(), object));
}

const SeamlessManager::ActiveIcon& SeamlessManager::ActiveIcons() {
    return s_activeIcons;
}
void SeamlessManager::SetActiveIcons(ActiveIcon icons) {
    // Stored before the event, so that listeners can read the new choice through ActiveIcons.
    s_activeIcons = icons;
    ActiveIconsChanged();
}

engine::Vec3 SeamlessManager::CameraFocus(const ObjID& id, engine::Vec3 place) {
    const auto& table = CLIENT_HUD_TRANSFORM_INFO::Instance();
    engine::Vec3 focus{1, 1, 1};
    if (const auto* const category = table.GetDEFAULT(id.Category())) focus = category->FieldCamFocus;
    // A row for the content itself takes precedence over the one for its category; without either,
    // the offset is 1 in x and z. The height of the focus isn't used.
    if (const auto* const content = table.GetTABLE(ObjID(id.ContentID()))) focus = content->FieldCamFocus;
    return {place.x + focus.x, place.y, place.z + focus.z};
}

}  // namespace game
