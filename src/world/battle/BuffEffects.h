// Shows a buff on a unit. The effects end with the buff's time, or when this object is destroyed.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "engine/Bound.h"
#include "engine/Timer.h"
#include "world/UnitAnimator.h"
#include "world/effects/EffectManager.h"

namespace game {
class BattleObject;

// A component of effects that show how much of a buff is left.
class BuffEffectController final : public Component {
public:
    Setting<std::vector<std::string>> InjuredAnimNames{"InjuredAnimNames"};  // from undamaged to worst
    Setting<std::string> DieAnimName{"DieAnimName"}, DisappearAnimName{"DisappearAnimName"};
    void ProcCreate(std::int64_t value) { m_first = value; }
    void ProcNotify(std::int64_t value);
    float ProcDestroy(std::int64_t value);  // returns how many seconds the last animation takes

private:
    float Play(const std::string& state);
    std::int64_t m_first = 0;
};

class BuffEffects {
public:
    BuffEffects() = default;
    BuffEffects(BattleObject& unit, WeaponTypes weapon, std::int32_t weaponKIND, std::int64_t milliseconds,
                std::int64_t value);
    BuffEffects(BuffEffects&&) = default;
    BuffEffects& operator=(BuffEffects&& other) noexcept {
        End();
        m_shown = std::move(other.m_shown);
        return *this;
    }
    ~BuffEffects() { End(); }

    explicit operator bool() const { return m_shown != nullptr; }  // the weapon has something to show
    void SetCurValue(std::int64_t value);

private:
    struct Shown;
    static void Finish(const std::shared_ptr<Shown>& shown);
    void End();
    std::shared_ptr<Shown> m_shown;
};

}  // namespace game
