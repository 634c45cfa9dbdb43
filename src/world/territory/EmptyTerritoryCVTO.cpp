/*
 * Keeps the model on a plot in step with the building that the player's data hold for its
 * Position. Stand does the work: it removes a building that no longer matches and puts up the one
 * that is missing, from start and from each refresh. The building is a ResourceCVTO of its own,
 * and m_building, null on a free plot, links the two. Taps on a free plot open the construction
 * window.
 */
#include "world/territory/EmptyTerritoryCVTO.h"

#include <algorithm>

#include "core/Windows.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "ui/base/GUI_ResourcebuildingWindow.h"
#include "world/camera/Picking.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/sound/SoundManager.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

static const Vec3 kSize(8, 0.1f, 8);
static constexpr double kDemolishedSeconds = 3;  // until a demolished building has gone

static std::string_view AssetOf(eBuildingKind kind) {  // empty: the kind doesn't stand on plots
    switch (kind) {
        case eBuildingKind::FARM:
            return "territory_farm";
        case eBuildingKind::OILREFINERY:
            return "territory_oil";
        case eBuildingKind::IRONWORKS:
            return "territory_iron";
        case eBuildingKind::BANK:
            return "territory_bank";
        default:
            return {};
    }
}

void EmptyTerritoryCVTO::awake() {
    namespace ID = GameEvent::ID;
    WOViewTerritory::awake();
    Util::MakeTouchable(object(), kSize);
    Hear(this, &EmptyTerritoryCVTO::OnConstructed);
    Hear(this, &WOViewTerritory::Refresh, {ID::DATA_BASE_INFO_BUILDING});
    const auto refresh = [this](std::string_view, const EventParam&) { Refresh(); };
    // The lowest priority lets other listeners handle the event first, before OnRefresh asks
    // whether the machine gun view is open.
    GameEventHandler::Instance().Dispatcher().AttachListener({*this, refresh}, eEventPriority::Lowest,
                                                             {ID::UI_MACHINEGUN_OPEN_STATE});
}
ObjID EmptyTerritoryCVTO::OID() const {
    return ObjID(EnumCategory::Position, Position.value);
}

void EmptyTerritoryCVTO::start() {
    Stand();  // a mission may lead to it before the player has entered his base
    WOViewTerritory::start();
}
void EmptyTerritoryCVTO::OnRefresh() {
    Stand();
    if (m_building) m_building->object().setActive(!MachineGunViewManager::IsOpened());
}
void EmptyTerritoryCVTO::Stand() {
    const auto building = User::BuildingContainer().FindBuilding(Position);
    const eBuildingKind kind = building ? building->BuildingKind() : eBuildingKind::INVALID;
    // Covers a demolished building, whose kind is now INVALID, as well as one replaced by another
    // kind.
    if (m_building && m_building->buildingKind != kind) {
        // Clearing m_building at once makes the plot free while the old model stays for its last 3
        // seconds, so a new building can already be put up.
        const Ref<ResourceCVTO> gone = std::exchange(m_building, nullptr);
        gone->CloseHUDs();
        gone->after(kDemolishedSeconds, [gone] { destroy(gone->object()); });
    }
    const std::string_view asset = AssetOf(kind);
    if (m_building || asset.empty()) return;
    SceneObject& model = MakeModel(GamePath::eAssetType::TERRITORY, asset, object());
    // Kept inactive until its kind and Position are set, so that the building doesn't become
    // active without them.
    model.setActive(false);
    model.localPosition = {0, 0.5f, 0};
    model.localRotation = Quat(1, 0, 0, 0);
    model.localScale = Vec3(1);
    m_building = model.getOrAdd<ResourceCVTO>();
    m_building->buildingKind = kind;
    m_building->Position = Position;
    model.setActive(true);
    SetLayersRecursively(model, Defines::LAYER_C1);
}
void EmptyTerritoryCVTO::OnConstructed(const DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT& built) {
    if (built.Position != Position) return;
    // Comes before the animation, because the new building may not stand yet and m_building would
    // still be null.
    Refresh();
    if (m_building) m_building->PlayConstructed();
}

void EmptyTerritoryCVTO::OnClick() {
    if (User::BuildingContainer().FindBuilding(Position)) return;  // the building handles its own taps
    // A plot in a district that is still locked ignores the tap.
    if (!User::DistrictContainer().CheckUnlockBuilding(static_cast<std::uint64_t>(Position.value))) return;
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK);
    Windows::Open<GUI_ResourcebuildingWindow>({Position, buildingKind, TerritoryObjectType::Empty});
}

// Picks the free plot with the lowest Position: of 53, 51 and 52 it returns 51. Views that aren't
// plots are skipped.
EmptyTerritoryCVTO* EmptyTerritoryCVTO::GetFrontEmptyKind() {
    EmptyTerritoryCVTO* front = nullptr;
    for (WOViewTerritory* const view : WTerritoryObjContainer::FindTerritoryObjects(EnumCategory::Position, true)) {
        auto* const plot = dynamic_cast<EmptyTerritoryCVTO*>(view);
        if (plot && plot->IsFree() && (!front || plot->Position < front->Position)) front = plot;
    }
    return front;
}

static const Named<EmptyTerritoryCVTO> s_named;

}  // namespace game
