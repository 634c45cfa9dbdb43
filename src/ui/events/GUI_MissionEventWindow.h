// Two events whose missions bring points run side by side: the usual one, and a harder one for a short time. Each with
// its steps, and with who leads it.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/player/RankerView.h"

namespace game {
namespace proto {
struct GS_BASE_GAMESTART_ACK;
}

class GUI_MissionEventWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    static constexpr std::size_t kSteps = 3;
    struct Kind;                              // of its two events
    static GUI_MissionEventWindow* OpenUI();  // null, and a notice, while he is on another server

    struct Half {
        Bound<Label> lblTitle{"lblTitle"}, lblMission{"mission/lblMission"}, lblBuffs{"lblBuffs"};
        Bound<SceneObject> mission{"mission"}, officer{"officer"};  // the officer of whom there is no picture
        Bound<Sprite> sprOfficer{"sprOfficer"};
        Bound<Label> lblRemainTime{"lblRemainTime"}, lblPoints{"lblPoints"};
        Bound<ProgressBar> progress{"progress"};
        BoundList<SceneObject> steps{"progress/step", kSteps};
        BoundList<Label> lblSteps{"progress/lblStep", kSteps};
        Bound<SceneObject> stepEffect{"progress/stepEffect"}, complete{"complete"}, rankingEffect{"rankingEffect"};
        Bound<SceneObject> cover{"cover"}, newMark{"newMark"};  // while it doesn't run
        BoundGroup<RankerView> best{"best"};
        Bound<Button> btnRewards{"btnRewards"};
        Bound<Label> lblRewards{"btnRewards/lblRewards"}, lblRank{"btnRewards/lblRank"};
    };
    BoundGroup<Half> normal{"normal"}, limited{"limited"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowEvents();
    void ShowRankers();
    void ShowTimes();
    void AskForRankers();
    static void DeleteNewMarks();
    void OnGameStarted(const proto::GS_BASE_GAMESTART_ACK& answer);  // he is back after the connection was lost
    void OnClickRewards(const Kind& kind);

    std::pair<int, int> m_new;  // events of both halves that he hasn't seen before
};

}  // namespace game
