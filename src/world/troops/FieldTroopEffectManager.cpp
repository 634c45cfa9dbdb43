/*
 * Plays the shots of troops on the field: the flash at the muzzle, the missile's flight and the
 * explosion. PlayEffect starts a routine for each shot on a stage component; Fire goes through the
 * shot's waits and Fly moves one missile along its Flight. CanPlayEffect tells whether the frame
 * rate and the number of shots begun in this frame leave room for more, but PlayEffect doesn't ask
 * it itself. PickShot and FireRhythm read from the tables what a unit fires and how fast.
 * FireSalvo plays a fixed series of effects apart from all this.
 */
#include "world/troops/FieldTroopEffectManager.h"

#include <array>
#include <cmath>

#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "core/time/FrameRateCalculator.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "engine/Renderer.h"
#include "world/effects/EffectManager.h"
#include "world/field/FieldRoot.h"

namespace game {
using Shot = CLIENT_UNIT_PREFAB::tagFIELDBATTLEEFFECT;

static long s_frame = -1;
static int s_inFrame = 0;  // shots that have begun in s_frame

bool FieldTroopEffectManager::CanPlayEffect() {
    // A count from an earlier frame is out of date and taken as 0, because it is reset only when
    // the next shot begins. With a limit of 3, a frame has room while 0, 1 or 2 shots have begun.
    const int started = s_frame == frame().number ? s_inFrame : 0;
    return FrameRateCalculator::FrameRate() > CLIENT_FIELD_SETTING::FIELD_EFFECT_CREATE_LIMIT_FROM_AVERAGE_FRAME &&
           static_cast<float>(started) < CLIENT_FIELD_SETTING::FIELD_EFFECT_CREATE_LIMIT_ONE_FRAME;
}

// The path of a missile: straight to the target, or in a high arc.
namespace {
struct Flight {
    Flight(const Shot& shot, Vec3 start, Vec3 end) : from(start), way(end - start) {
        constexpr float kSin60 = 0.8660254f, kCos60 = 0.5f;
        // The launch speed that carries a missile over the range at 60 degrees under kGravity. For
        // a range of 10 it is about 10.6, which gives 5.3 along the ground and 9.2 upwards. The
        // flight then takes about 1.9 seconds and is about 4.3 high in the middle.
        const float range = length(way), fast = std::sqrt(range * kGravity / kSin60);
        const float speed = shot.useArcMesh ? fast * kCos60 : shot.SpeedProjectile;
        // With no speed or no distance the duration stays 0. Fly() then skips its loop, so At()
        // never divides by 0.
        if (speed > 0) duration = range / speed;
        if (shot.useArcMesh) rise = fast * kSin60;
    }
    Vec3 At(float time) const {
        // The height is added to the straight line to the target and is back at 0 when the time is
        // up, so the arc also ends right when the target lies higher or lower.
        const float height = rise > 0 ? rise * time - kGravity / 2 * time * time : 0;
        return from + way * (time / duration) + Vec3(0, height, 0);
    }
    static constexpr float kGravity = 9.8f;
    Vec3 from, way;
    float duration = 0, rise = 0;
};
}  // namespace

// In an effect's template: draws a glowing line along such an arc, as far as the missile has come. The line fades.
class ArcMesh final : public Component {
public:
    Setting<float> meshWidth{"meshWidth", 1}, lifetime{"lifetime", 1}, fadeOutRatio{"fadeOutRatio", 1};
    Setting<int> resolution{"resolution", 10};
    Setting<bool> usingFade{"usingFade", true};

    void Draw(const Flight& flight, float time) {
        auto& line = object().getOrAdd<LineRenderer>();
        line.startWidth = line.endWidth = meshWidth;
        line.points.clear();
        // There are resolution + 1 points, from the start to the target. With a resolution of 10,
        // half the flight gives 5.5 and draws points 0 to 5, the last one at half the way. The
        // full time gives all 11.
        const float part = time / flight.duration * static_cast<float>(resolution + 1);
        for (int i = 0; i <= resolution && static_cast<float>(i) < part; ++i) {
            line.points.push_back(flight.At(flight.duration * static_cast<float>(i) / static_cast<float>(resolution)));
        }
        // The line fades faster and faster. With fadeOutRatio and lifetime at 1, half of it is
        // left after one second and nothing after about 1.4.
        const float faded = usingFade ? fadeOutRatio * time * time / 2 / lifetime : 0;
        line.startColor.a = line.endColor.a = clamp01(1 - faded);
    }
};
static const Named<ArcMesh> s_arc;

// The muzzle is a plain reference because it is used before the first wait only. The missile can
// go during the flight, so it is a Ref.
static Routine Fly(const Shot& shot, Ref<SceneObject> missile, SceneObject& muzzle, Flight flight) {
    std::vector<Ref<ArcMesh>> arcs;
    for (const std::int64_t kind : shot.useArcMesh ? shot.ArcMeshEffects : List<std::int64_t>()) {
        const auto effect = EffectManager::PlayEffect(kind, &muzzle);
        if (effect) arcs.emplace_back(effect->object().getOrAdd<ArcMesh>());
    }
    const Ref<SceneObject> head = FindChildRecursive(missile, shot.ProjectileHeadName);
    for (float time = 0; time < flight.duration;) {
        co_await nextFrame();
        time += static_cast<float>(frame().delta);
        for (const Ref<ArcMesh>& arc : arcs) {
            if (arc) arc->Draw(flight, time);
        }
        // Without a missile the time still runs on and the arcs are drawn, so the explosion comes
        // when it would have.
        if (!missile) continue;
        const Vec3 step = flight.At(time) - missile->position();
        missile->setPosition(missile->position() + step);
        // The head points along the step just made and so follows the arc. A step of zero has no
        // direction to turn to.
        if (head && step != Vec3(0)) head->setRotation(lookRotation(step));
    }
}
namespace {
struct Missile {  // its effect stops at once if the shot is interrupted
    Ref<EffectEntity> effect;
    bool hasLanded = false;
    ~Missile() {
        if (effect && !hasLanded) effect->Stop();
    }
};
}  // namespace
// The shot is held by reference through all the waits, so it must live as long as the routine, as
// a row of the table does. The start is fixed too: later missiles head from the same place even if
// the muzzle has moved.
static Routine Fire(const Shot& shot, Ref<SceneObject> muzzle, Vec3 from, Vec3 to) {
    // The waits follow one another with the flights between them. With 0 and 0.5, the second
    // missile leaves half a second after the first has landed and its explosion has begun.
    for (const float wait : shot.FireTime) {
        if (wait > 0) co_await seconds(wait);
        if (!muzzle) co_return;
        if (shot.KindFire > 0) EffectManager::PlayEffect(shot.KindFire, muzzle);
        // Made anew for each missile, so its destructor runs at the end of each round or when the
        // routine is broken off.
        Missile flying;
        if (shot.KindProjectile > 0) flying.effect = EffectManager::PlayEffect(shot.KindProjectile, muzzle);
        const Ref<EffectEntity> missile = flying.effect;
        if (missile && length(to - from) > 0) missile->object().setRotation(lookRotation(to - from));
        co_await Fly(shot, missile ? Ref(missile->object()) : nullptr, *muzzle, {shot, from, to});
        // Set before the wait for the explosion, so that an interruption from here on no longer
        // stops the missile's effect.
        flying.hasLanded = true;
        if (shot.KindExplosion <= 0) continue;
        if (!shot.useArcMesh && shot.DelayExplosion > 0) co_await seconds(shot.DelayExplosion);
        EffectManager::PlayEffect(shot.KindExplosion, nullptr, {.position = to});
    }
}
void FieldTroopEffectManager::PlayEffect(const Shot& shot, SceneObject& muzzle, Vec3 target, Component* stage) {
    // The first shot of a new frame starts the count again; exchange gives back the frame of the
    // last shot while storing this one.
    if (std::exchange(s_frame, frame().number) != frame().number) s_inFrame = 0;
    ++s_inFrame;
    if (!stage) stage = FieldRoot::Instance();
    // The routine belongs to the stage, or to the field if none is given. With neither, the shot
    // is counted but not played.
    if (stage) stage->run(Fire(shot, muzzle, muzzle.position(), target));
}

FieldShot PickShot(std::int64_t unitID, const SceneObject& model) {
    const auto& table = CLIENT_UNIT_PREFAB::Instance();
    const auto* const unit = table.GetTABLE(unitID);
    if (!unit || unit->BattleEffects.empty()) return {};
    const auto* const shot = table.GetFIELDBATTLEEFFECT(unit->BattleEffects[RandomBelow(unit->BattleEffects.size())]);
    const auto* const flash = shot ? CLIENT_EFFECT_INFO::Instance().GetTABLE(shot->KindFire) : nullptr;
    // The slot of the flash names the muzzle on the model, so a shot without a flash or slot can't
    // be placed and nothing is returned.
    if (!flash || flash->SlotName.empty()) return {};
    return {shot, model.find(flash->SlotName)};
}

FireRhythm::FireRhythm(std::int64_t skinKind) {
    const auto& table = CLIENT_UNIT_PREFAB::Instance();
    const auto* const skin = table.GetTABLE(skinKind);
    if (!skin || skin->BattleEffects.empty()) return;
    // Takes the first effect, where PickShot picks one at random, so the rhythm of a skin stays
    // the same. If a row is missing, the members keep their defaults.
    const auto* const shot = table.GetFIELDBATTLEEFFECT(skin->BattleEffects[0]);
    if (!shot) return;
    m_attack = shot->AttackAniTime;
    m_idle = shot->AttackAnimWaitTime;
}
double FireRhythm::Or(float given) {
    // Zero or less means that the table gives no time; a random one keeps such units from firing
    // in step.
    return given > 0 ? given : RandomBetween(0.6f, 1);
}

// Four steps that take 4 seconds in all. The muzzle is checked before each, so the salvo ends
// early when it is gone.
Routine FireSalvo(Ref<SceneObject> muzzle) {
    constexpr struct {
        std::array<std::int64_t, 3> effects;
        double pause;
    } kSteps[] = {{{10607, 10604, 10606}, 0.7}, {{10608}, 0.7}, {{10607, 10605}, 0.8}, {{10608}, 1.8}};
    EffectBunch salvo;
    for (const auto& step : kSteps) {
        if (!muzzle) co_return;
        for (const std::int64_t effect : step.effects) {
            // Shorter steps leave zeros in the array of three, and these are skipped. The bunch
            // keeps the effects together until the routine ends.
            if (effect) salvo.Add(EffectManager::PlayEffect(effect, muzzle));
        }
        co_await seconds(step.pause);
    }
}

}  // namespace game
