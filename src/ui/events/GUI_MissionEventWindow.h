// Shows two events side by side whose missions bring points: the usual one, and a harder one for a short time. Each has
// its own steps and its own leader.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/player/RankerView.h"

namespace game {

class GUI_MissionEventWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    static constexpr std::size_t kSteps = 3;
    struct Kind;                              // one of the two events
    static GUI_MissionEventWindow* OpenUI();  // null, with a notice, while on another server

    struct Half {
        Bound<Label> lblTitle{"lblTitle"}, lblMission{"mission/lblMission"}, lblBuffs{"lblBuffs"};
        Bound<SceneObject> mission{"mission"}, officer{"officer"};  // officer: shown if there is no picture
        Bound<Sprite> sprOfficer{"sprOfficer"};
        Bound<Label> lblRemainTime{"lblRemainTime"}, lblPoints{"lblPoints"};
        Bound<ProgressBar> progress{"progress"};
        BoundList<SceneObject> steps{"progress/step", kSteps};
        BoundList<Label> lblSteps{"progress/lblStep", kSteps};
        Bound<SceneObject> stepEffect{"progress/stepEffect"}, complete{"complete"}, rankingEffect{"rankingEffect"};
        Bound<SceneObject> cover{"cover"}, newMark{"newMark"};  // cover: while the event doesn't run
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
    void DeleteNewMarks();
    void OnClickRewards(const Kind& kind);

    std::pair<int, int> m_new;  // new events in the normal and in the limited half
};

}  // namespace game
