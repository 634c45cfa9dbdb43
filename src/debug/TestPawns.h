// A crowd to try out a model's animations: a spawner in a test scene makes pawns, which walk about on the ground.
//     scene.add<AutoSpawner>().maxPawnCount = 20;  // and its goPawns, each a model
#pragma once
#include <array>

#include "engine/Animator.h"
#include "engine/Bound.h"

namespace game {
using namespace engine;

// Needs an animator with the parameters Stance, Attack, Speed and Direction, and with the upper body on its second
// layer.
class AutoPawn final : public Component {
public:
    static constexpr char kLeftButton = '<', kRightButton = '>';
    static void describe(Class<AutoPawn>& c) { c.message<&AutoPawn::Press>("Press"); }
    void Press(const char& key);  // W, A, S, D walk, X stands; 0 to 2 are stances; the left button attacks
    void awake() override;

private:
    float& Number(const char* name) { return object().getOrAdd<Animator>().parameters[name]; }
};

class AutoPawnMove final : public Component {
public:
    Setting<float> runSpeed{"runSpeed", 5}, moveRange{"moveRange", 10};
    Setting<float> sleepSecMin{"sleepSecMin", 3}, sleepSecMax{"sleepSecMax", 5};  // until it turns elsewhere
    void start() override;
    void update() override;

private:
    Routine Wander();
    Vec3 m_start{0, 0, 0}, m_direction{0, 0, 0};
};

class AutoSpawner final : public Component {
public:
    Links<SceneObject> goPawns{"goPawns"};
    Setting<float> spawnInterval{"spawnInterval", 0.25f}, posRange{"posRange", 20};
    Setting<int> maxPawnCount{"maxPawnCount", 0};
    std::vector<Ref<AutoPawn>> autoPawns;
    void start() override;

private:
    Routine Spawn();
};

}  // namespace game
