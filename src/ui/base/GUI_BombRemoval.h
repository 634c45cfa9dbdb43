// A bomb in the player's base, with two wires of which the player cuts one. The server decides whether it was the right
// one, and `onRemoved` gets the outcome.
#pragma once
#include <functional>
#include <optional>

#include "core/jobs/Held.h"
#include "engine/Animator.h"
#include "model/base/EmotionContainer.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_BombRemoval final : public WindowDisplay {
public:
    using Outcome = DATA_BASE_INFO_EMOTION_BOMB_RESULT;
    struct PARAM {
        ObjID UnitID;                                   // the bomb
        std::function<void(const Outcome&)> onRemoved;  // without an id if the removal was broken off
    };
    Bound<Animator> anim_Bomb{"anim_Bomb"}, anim_BombLight{"anim_BombLight"};
    Bound<UIButtonEx> btn_RedLine{"btn_RedLine"}, btn_YellowLine{"btn_YellowLine"};
    Bound<Sprite> spr_RedLine{"spr_RedLine"}, spr_YellowLine{"spr_YellowLine"};  // as they look once they are cut

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowWorldPlates(bool shown);
    void OnCutRed();
    void OnCutYellow();
    void Cut(std::string_view animation);
    void OnResult(const Outcome& outcome);
    void Finish(const Outcome& outcome);
    Routine ShowResult(Outcome outcome);

    PARAM m_param;
    bool m_isCut = false;
    std::optional<Held> m_held;
};

}  // namespace game
