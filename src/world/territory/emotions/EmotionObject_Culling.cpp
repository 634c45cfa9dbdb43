#include <algorithm>

#include "engine/Bound.h"
#include "engine/Camera.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "world/camera/GameCameraController.h"

namespace game {

static bool IsParked(Vec3 place) {  // where scenes keep what they don't use
    return place == Vec3(0) || place == Vec3(-1024, 0, 0);
}

// Pauses a scene of the home base while none of its moving objects is in view.
class EmotionObject_Culling final : public Component {
public:
    Setting<bool> isActiveControl{"isActiveControl", true};  // objects out of view are switched off as well
    Setting<bool> isKeepOneLoop{"isKeepOneLoop"};            // the scene ends its round before it pauses
    Links<SceneObject> EmotionObjects{"EmotionObjects"};

    void update() override {
        auto* const scene = object().get<Cutscene>();
        const Camera* const camera = GameCameraController::GetCurrentCamera();
        if (!scene || !camera) return;
        bool isAnySeen = false;
        for (const auto& each : EmotionObjects) {
            if (!each || IsParked(each->position())) continue;
            const bool isSeen = camera->sees(each->position());
            if (isActiveControl) each->setActive(isSeen);
            isAnySeen = isAnySeen || isSeen;
        }
        const bool endsRound = isKeepOneLoop && scene->enabled() && scene->length - scene->time() > 0.5f;
        scene->setEnabled(isAnySeen || endsRound);
    }
};

static const Named<EmotionObject_Culling> s_named;

}  // namespace game
