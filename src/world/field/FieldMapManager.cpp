/*
 * Streams map fixtures in and out around the camera. UpdateEyeSight first drops at most one
 * fixture that is out of reach, then fills the surrounding square of sectors, but only when the
 * camera has entered another sector. m_shown links the steps: an instance with an entry isn't
 * created again, and a null entry marks a failed one until ClearDecorator empties the map.
 */
#include "world/field/FieldMapManager.h"

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "world/field/FieldFixture.h"

namespace game {

void FieldMapManager::UpdateEyeSight(engine::Vec3 camera, int sectors) {
    const int grids = FieldMapData.SectorGrids;
    // Rejects a division by zero, and negative positions, which the integer division would round
    // towards zero: x = -5 would count as sector 0.
    if (grids <= 0 || camera.x < 0 || camera.z < 0) return;
    RemoveDistant(camera, sectors);
    const FieldCell sector{static_cast<int>(camera.x) / grids, static_cast<int>(camera.z) / grids};
    if (sector == std::exchange(m_sector, sector)) return;
    for (int y = sector.y - sectors; y <= sector.y + sectors; ++y) {
        for (int x = sector.x - sectors; x <= sector.x + sectors; ++x) {
            for (const auto& fixture : FieldMapData.FixturesIn({x, y})) {
                if (m_shown.contains(fixture.instanceID)) continue;
                const std::string& asset = FieldMapData.AssetOf(fixture);
                const auto bundle = GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::FIELD_FIXTURE, asset);
                SceneObject* const shown = ResourcesEx::Create(bundle, asset, object(), Defines::PoolGroup::FIELD);
                if (!shown) QDebug::LogError("Fixture[{0}] - {1} can't be shown.", fixture.instanceID, asset);
                if (shown) shown->setPosition({fixture.position.x, 0.0005f, fixture.position.z});
                m_shown[fixture.instanceID] = shown;  // null if it failed, so that it isn't tried again
            }
        }
    }
}

void FieldMapManager::RemoveDistant(engine::Vec3 camera, int sectors) {
    // With SectorGrids 20 and sectors 1 the reach is 20 * 1.5 = 30, measured to the fixture's near
    // rim, not to its centre.
    const float reach = static_cast<float>(FieldMapData.SectorGrids) * (static_cast<float>(sectors) + 0.5f);
    const auto isDistant = [&](const auto& entry) {
        if (!entry.second) return false;
        const auto* const fixture = entry.second->template get<FieldFixture>();
        const float radius = fixture ? static_cast<float>(fixture->Size()) * 0.5f : 5;
        return glm::distance(entry.second->position(), camera) - radius > reach;
    };
    const auto distant = std::ranges::find_if(m_shown, isDistant);
    if (distant == m_shown.end()) return;
    ResourcesEx::Destroy(distant->second.get());
    m_shown.erase(distant);
}

void FieldMapManager::ClearDecorator() {
    for (const auto& [id, shown] : m_shown) {
        if (shown) ResourcesEx::Destroy(shown.get());
    }
    m_shown.clear();
    // No camera sector is negative, so the next UpdateEyeSight sees a change and fills the square
    // again, even if the camera hasn't moved.
    m_sector = {-1, -1};
}

}  // namespace game
