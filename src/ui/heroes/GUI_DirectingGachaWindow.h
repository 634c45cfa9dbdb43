// Draws heroes' pieces and other things for tickets, once or several times at a time. The result is shown after a
// cutscene, which a touch ends.
//     Open<GUI_DirectingGachaWindow>();
#pragma once
#include "engine/Animator.h"
#include "ui/heroes/DrawButton.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"

namespace game {
struct DISPATCH_GACHA_REWARD;
namespace proto {
struct GS_GACHA_PLAY_ACK;
}

class GUI_DirectingGachaWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct Panel {
        BoundGroups<DrawButton> listButton{"listButton", 2};
    };
    BoundGroups<Panel> listGachaButton{"listGachaButton", 2};  // basic and premium
    Bound<Animator> animGachaWindow{"animGachaWindow"};
    Bound<Button> btn_SeeOdds{"btn_SeeOdds"};

    std::string MainTitle() const override;
    bool UseAnyTouchInput() const override { return true; }
    bool TakesDraws() const { return !m_playing && !m_isFolded; }
    bool IsFolded() const { return m_isFolded; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    void ShowTickets();
    void OnClickGacha(int panel, int button);
    void OnDrawn(const DISPATCH_GACHA_REWARD& drawn);
    void OnAnswer(const proto::GS_GACHA_PLAY_ACK* answer, const IPACKET_ERROR* error);
    void OnConnectionChanged() { UnfoldUnlessDrawn(); }
    void OnTicketsBought(const UI_GACHA_UPDATE& bought);
    Routine Reveal(DISPATCH_GACHA_REWARD drawn, std::string scene);
    void UnfoldUnlessDrawn();
    void Unfold();
    Routine PlayUnfolding();

    RoutineHandle m_playing;  // no draw can begin while this runs
    bool m_isFolded = false;  // folded away until the player has seen what he has drawn
    bool m_isScenePlaying = false, m_skips = false;
};

}  // namespace game
