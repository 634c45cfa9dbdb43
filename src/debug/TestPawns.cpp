/*
 * Makes clones of model templates at intervals and lets them stroll about. AutoSpawner gives each
 * clone an AutoPawnMove, which moves it, and an AutoPawn, which turns keys into animator
 * parameters.
 */
#include "debug/TestPawns.h"

#include "core/math/Random.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/camera/Picking.h"

namespace game {

void AutoPawn::awake() {
    Press('W');
    // The left button toggles the attack, so it must start from 0: a template's 1 would be
    // switched off.
    Number("Attack") = 0;  // a clone begins with what its template had
    Press(kLeftButton);
}
void AutoPawn::Press(const char& key) {
    struct Walk {
        char key;
        float stance, speed, direction;
    };
    static constexpr Walk kWalks[] = {{'W', 0, 1, 0}, {'A', 0, 1, -1}, {'D', 0, 1, 1}, {'S', 0, -1, 0}};
    float &stance = Number("Stance"), &attack = Number("Attack"), &speed = Number("Speed");
    for (const Walk& walk : kWalks) {
        if (walk.key != key) continue;
        stance = walk.stance;
        speed = walk.speed;
        Number("Direction") = walk.direction;
    }
    if (key == kLeftButton) attack = attack == 0 ? 1 : 0;
    // Toggles between standing and walking; a backward speed of -1 becomes 1.
    if (key == kRightButton) {
        stance = Number("Direction") = 0;
        speed = speed == 1 ? 0 : 1;
    }
    if ('0' <= key && key <= '2') stance = static_cast<float>(key - '0');
    if (key == '1' || key == '2' || key == 'X') speed = 0;
    // Comes last, as it needs the final values: the second layer shows only while the pawn both
    // attacks and moves.
    object().getOrAdd<Animator>().setLayerWeight(1, attack != 0 && speed != 0 ? 1 : 0);
}

void AutoPawnMove::start() {
    m_start = object().position();
    run(Wander());
}
Routine AutoPawnMove::Wander() {
    while (true) {
        // The goal lies around the start and not the present place, which draws a strayed pawn
        // back.
        const auto around = [this](float middle) { return RandomBetween(middle - moveRange, middle + moveRange); };
        const Vec3 way = Vec3(around(m_start.x), 0, around(m_start.z)) - object().position();
        // A way of length zero has no direction and cannot be normalized.
        m_direction = length(way) > 0 ? normalize(way) : way;
        m_direction.y = 0;
        co_await seconds(RandomBetween(sleepSecMin, sleepSecMax));
    }
}
void AutoPawnMove::update() {
    const auto passed = static_cast<float>(frame().delta);
    const Quat wanted = length(m_direction) > 0 ? lookRotation(m_direction) : Quat(1, 0, 0, 0);
    // Turns by three times the frame's seconds, 0.1 giving 0.3 of the way; the limit of 1 keeps a
    // long frame from turning too far.
    object().setRotation(slerp(object().rotation(), wanted, std::min(passed * 3, 1.0f)));
    const Vec3 place = object().position() + m_direction * (runSpeed * passed);
    object().setPosition(Util::GetGroundPos(place).value_or(place));
}

void AutoSpawner::start() {
    run(Spawn());
}
Routine AutoSpawner::Spawn() {
    while (true) {
        co_await seconds(spawnInterval);
        // Nothing here takes pawns out of the list, so those that are gone still count. The
        // default limit of 0 makes none.
        if (std::ssize(autoPawns) >= maxPawnCount || goPawns.empty()) continue;
        SceneObject& pawn = goPawns[RandomBelow(goPawns.size())]->clone();
        const Vec3 offset(RandomBetween(-posRange, posRange), 0, RandomBetween(-posRange, posRange));
        pawn.setPosition(object().position() + offset);
        pawn.setRotation(object().rotation());
        pawn.getOrAdd<AutoPawnMove>();
        autoPawns.push_back(Ref<AutoPawn>(pawn.getOrAdd<AutoPawn>()));
    }
}

static const Named<AutoPawn> s_pawn;
static const Named<AutoPawnMove> s_move;
static const Named<AutoSpawner> s_spawner;

}  // namespace game
