// Marks, signs and lights beside the buildings of the home base.
#include "core/events/Hear.h"
#include "engine/Bound.h"
#include "engine/Named.h"
#include "engine/Renderer.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

// Null both when the building doesn't exist and when it can't be used yet, so the signs need only
// one test.
static Ptr<const BuildingObj> InService(eBuildingKind kind) {
    const auto building = User::BuildingContainer().FindBuilding(kind);
    return building && building->BuildingStatus == eBuildingStatus::Enable ? building : nullptr;
}

// The mark with a building's level: one picture for each level.
class BuildingLevelCVTO final : public Component {
public:
    Setting<eBuildingKind> BuildingKind{"BuildingKind"};
    Bound<Renderer> mark{"mark"};
    void awake() override {
        // The event reports later changes only, so the first state is set by the direct call
        // below.
        Hear(this, &BuildingLevelCVTO::Refresh, {GameEvent::ID::DATA_BASE_INFO_BUILDING});
        Refresh();
    }

private:
    void Refresh() {
        const auto building = InService(BuildingKind);
        mark->object().setActive(building != nullptr);
        // The pictures count from 0 and the levels from 1: level 1 shows picture 0, level 5 shows
        // picture 4.
        if (building) mark->properties["_TexIndex"] = building->BuildingLevel - 1;
    }
};

// Shows or hides a whole object with its building, whatever the level.
class BuildingSignCVTO final : public Component {
public:
    Setting<eBuildingKind> BuildingKind{"BuildingKind"};
    Bound<SceneObject> RootObject{"RootObject"};
    void awake() override {
        Hear(this, &BuildingSignCVTO::Refresh, {GameEvent::ID::DATA_BASE_INFO_BUILDING});
        Refresh();
    }

private:
    void Refresh() { RootObject->setActive(InService(BuildingKind) != nullptr); }
};

// Lights that are on at night.
class LightingPlaceCVTO final : public Component {
public:
    Bound<SceneObject> m_Effect_Root{"m_Effect_Root"};
    // Sets the first state without an event, as nothing has changed yet.
    void awake() override { m_Effect_Root->setActive(GraphicSetting::IsNightNow()); }
    void update() override {
        const bool isNight = GraphicSetting::IsNightNow();
        // Runs on every frame, so it stops here unless day and night have changed places. Without
        // this test the event below would go out each frame and keep its listeners busy.
        if (m_Effect_Root->activeSelf() == isNight) return;
        m_Effect_Root->setActive(isNight);
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::GAMESTAGE_CHANGED);
    }
};

static const Named<BuildingLevelCVTO> s_level;
static const Named<BuildingSignCVTO> s_sign;
static const Named<LightingPlaceCVTO> s_lights;

}  // namespace game
