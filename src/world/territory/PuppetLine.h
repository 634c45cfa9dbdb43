// What a soldier, a driver or a building of the home base says for some seconds, or until the PuppetLine is destroyed.
//     m_line.Say(*driver, PuppetView::IDOf(eBuildingKind::BANK, truck), Util::Text(key), 5);
#pragma once
#include <string>
#include <utility>

#include "core/ObjID.h"
#include "engine/SceneObject.h"
#include "engine/Timer.h"

namespace game {
class PuppetView;

class PuppetLine {
public:
    struct Look {
        float size = 1;
        bool isBig = false, isOffset = false;
    };
    PuppetLine() = default;
    PuppetLine(PuppetLine&& other) noexcept
        : m_speaker(std::exchange(other.m_speaker, {})), m_end(std::exchange(other.m_end, {})) {}
    PuppetLine& operator=(PuppetLine&& other) noexcept {
        std::swap(m_speaker, other.m_speaker);
        std::swap(m_end, other.m_end);
        return *this;
    }
    ~PuppetLine() { End(); }

    void Say(engine::SceneObject& speaker, const ObjID& id, const std::string& text, double seconds);
    void Say(engine::SceneObject& speaker, const ObjID& id, const std::string& text, double seconds, const Look& look);
    void End();
    bool IsSaid() const { return static_cast<bool>(m_end); }

private:
    engine::Ref<PuppetView> m_speaker;
    engine::Subscription m_end;
};

}  // namespace game
