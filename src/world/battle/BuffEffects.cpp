/*
 * Puts a weapon's hit effects on a unit and keeps them in step with what is left of the buff. The
 * constructor gathers marks and effects into one shared state, later values go through SetCurValue
 * to the controllers, and Finish closes everything. Either the timer or End may reach Finish
 * first, so only the first call has an effect.
 */
#include "world/battle/BuffEffects.h"

#include <algorithm>
#include <cmath>

#include "engine/Named.h"
#include "world/battle/BattleMark.h"
#include "world/battle/BattleObject.h"

namespace game {

static const Named<BuffEffectController> s_named;

// The clip's length is returned even if the state is already playing, which isn't restarted. An
// empty name gives 0, so nobody waits for it.
float BuffEffectController::Play(const std::string& state) {
    if (state.empty()) return 0;
    auto& animator = object().getOrAdd<UnitAnimator>();
    if (!animator.IsPlaying(state)) animator.Play(state, 0.2f);
    return animator.Engine().clipLength(state);
}
// The lost share is rounded up, so the smallest loss already leaves the first animation. With 4
// names and a first value of 100, a value of 50 gives 0.5 * 3 = 1.5, hence index 2. A first value
// below 1 would make the division meaningless.
void BuffEffectController::ProcNotify(std::int64_t value) {
    if (m_first < 1 || InjuredAnimNames->empty()) return;
    const auto worst = static_cast<double>(InjuredAnimNames->size() - 1);
    const double lost = 1 - std::clamp(static_cast<double>(value) / static_cast<double>(m_first), 0.0, 1.0);
    Play(InjuredAnimNames.value[static_cast<std::size_t>(std::ceil(lost * worst))]);
}
float BuffEffectController::ProcDestroy(std::int64_t value) {
    return Play(value > 0 ? DisappearAnimName : DieAnimName);
}

struct BuffEffects::Shown {
    EffectBunch effects;
    std::vector<Ref<BuffEffectController>> controllers;
    std::vector<BattleMark> marks;
    std::int64_t value = 0;
    Subscription time;
    bool isOver = false;
};

// Some effects play an animation at their end before they disappear.
void BuffEffects::Finish(const std::shared_ptr<Shown>& shown) {
    if (std::exchange(shown->isOver, true)) return;
    for (const BattleMark& mark : shown->marks) mark.Disappear();
    // The longest last animation decides when all the effects are cleared.
    float rest = 0;
    for (const auto& controller : shown->controllers) {
        if (controller) rest = std::max(rest, controller->ProcDestroy(shown->value));
    }
    if (rest <= 0) return shown->effects.Clear();
    // The strong reference keeps the effects alive after their BuffEffects is gone.
    after(rest, [shown] { shown->effects.Clear(); });
}

BuffEffects::BuffEffects(BattleObject& unit, WeaponTypes weapon, std::int32_t weaponKIND, std::int64_t milliseconds,
                         std::int64_t value) {
    const auto shown = std::make_shared<Shown>();
    shown->value = value;
    bool hasAny = false;
    for (const ObjID& id : Util::GetHitEffects(weapon, weaponKIND, false)) {
        const auto kind = static_cast<std::int64_t>(id.KIND());
        if (id.Category() == EnumCategory::HUD) {
            if (shown->marks.emplace_back(unit, kind)) hasAny = true;
            continue;
        }
        const auto* const row = CLIENT_EFFECT_INFO::Instance().GetTABLE(kind);
        const auto effect =
            row ? EffectManager::PlayEffect(*row, &unit.object(), {.isHeld = true}) : Ref<EffectEntity>();
        if (!effect) continue;
        hasAny = true;
        shown->effects.Add(effect);
        auto* const controller = effect->object().get<BuffEffectController>();
        if (!controller || !row->Extension || !row->Extension->HasController) continue;
        controller->ProcCreate(value);
        shown->controllers.emplace_back(*controller);
    }
    if (!hasAny) return;
    m_shown = shown;
    // A strong reference here would form a cycle, as Shown owns this timer's subscription.
    const auto isOver = [weak = std::weak_ptr(shown)] {
        if (const auto over = weak.lock()) Finish(over);
    };
    shown->time = after(static_cast<double>(milliseconds) / 1000, {unit, isOver});
}
void BuffEffects::SetCurValue(std::int64_t value) {
    if (!m_shown || m_shown->isOver) return;
    m_shown->value = value;
    for (const auto& controller : m_shown->controllers) {
        if (controller) controller->ProcNotify(value);
    }
}
void BuffEffects::End() {
    if (const auto shown = std::exchange(m_shown, nullptr)) Finish(shown);
}

}  // namespace game
