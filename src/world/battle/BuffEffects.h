// What is seen of a buff on a unit. It ends with its time, or with this.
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

// On an effect that shows how much of a buff is left.
class BuffEffectController final : public Component {
public:
    Setting<std::vector<std::string>> InjuredAnimNames{"InjuredAnimNames"};  // the first undamaged
    Setting<std::string> DieAnimName{"DieAnimName"}, DisappearAnimName{"DisappearAnimName"};
    void ProcCreate(std::int64_t value) { m_first = value; }
    void ProcNotify(std::int64_t value);
    float ProcDestroy(std::int64_t value);  // for how many seconds its end shows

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
