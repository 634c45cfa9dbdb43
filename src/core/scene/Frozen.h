// Pauses a cutscene for as long as it lives, while the player reads or has to touch something.
#pragma once
#include "engine/Cutscene.h"

namespace game {

class Frozen {
public:
    explicit Frozen(engine::Cutscene* cutscene) : m_cutscene(cutscene) {
        if (cutscene) cutscene->pause();
    }
    Frozen(const Frozen&) = delete;
    ~Frozen() {
        if (m_cutscene) m_cutscene->resume();
    }

private:
    const engine::Ref<engine::Cutscene> m_cutscene;
};

}  // namespace game
