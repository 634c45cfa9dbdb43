// On a model: effects that belong to the states of its animation. They begin with a state, in step with it, and end
// when another one comes.
#pragma once
#include <cstdint>

#include "engine/Animator.h"
#include "engine/Bound.h"
#include "world/effects/EffectManager.h"

namespace game {

struct LinkEffect {
    std::string AnimName;
    std::int64_t EffectKey = 0;  // its kind
};
bool readSetting(LinkEffect& link, std::string_view text);  // ["shoot", 12]

class ModelAnimEffect : public Component {
public:
    Setting<std::vector<LinkEffect>> LinkEffects{"LinkEffects"};

    void update() override;
    void onDisable() override { Clear(); }
    void Clear();

protected:
    // One without an animation is left to end by itself.
    virtual bool Ends(const EffectEntity& effect) const;

private:
    Routine PlayEffects();
    Ref<Animator> m_animator;
    std::string m_state;
    RoutineHandle m_next;
    EffectBunch m_effects;
};

class ModelAnimEffect_BattleObject final : public ModelAnimEffect {
    bool Ends(const EffectEntity&) const override { return true; }
};

}  // namespace game
