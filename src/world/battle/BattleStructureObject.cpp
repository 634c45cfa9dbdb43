// A part of a battle's map that plays its animation once, when something first enters its trigger.
#include "engine/Animator.h"
#include "engine/Bound.h"
#include "engine/Collider.h"
#include "engine/Named.h"

namespace game {
using namespace engine;

class BattleStructureObject final : public Component {
public:
    Link<Animator> _animator{"_animator"};
    Setting<std::string> _animName{"_animName"};

    void awake() override {
        object().getOrAdd<TriggerEvents>().onEnter.addOnce({*this, [this](Collider&) {
                                                                if (_animator) _animator->play(_animName.value);
                                                            }});
    }
};
static const Named<BattleStructureObject> s_named;

}  // namespace game
