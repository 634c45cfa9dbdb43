// Plays the effects that belong to a model's animation states. They begin with a state, in step with it, and end when
// another state begins.
#pragma once
#include <cstdint>

#include "engine/Animator.h"
#include "engine/Bound.h"
#include "world/effects/EffectManager.h"

namespace game {

struct LinkEffect {
    std::string AnimName;
    std::int64_t EffectKey = 0;  // kind of the effect
};
bool readSetting(LinkEffect& link, std::string_view text);  // text: ["shoot", 12]

class ModelAnimEffect : public Component {
public:
    Setting<std::vector<LinkEffect>> LinkEffects{"LinkEffects"};

    void update() override;
    void onDisable() override { Clear(); }
    void Clear();

protected:
    // Whether the effect ends with the state. An effect without an animation ends by itself.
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
