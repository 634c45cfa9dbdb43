// Shows who a hero is: his name, grade and level, and his stats, in short or in detail.
//     HeroDetailPanel details{"detailUI"};
//     details.Bind(*this);            // in OnBuilt
//     details.Show(*hero, looked);    // for a higher grade `looked`, shows the highest level that it allows
#pragma once
#include "ui/controls/HeroStars.h"
#include "ui/heroes/HeroStats.h"

namespace game {

class HeroDetailPanel : WindowPart {
public:
    struct Panel {
        Bound<Label> lblName{"lblName"}, lblLevelTitle{"lblLevelTitle"}, lblLevelVal{"lblLevelVal"};
        HeroStars stars{"listGradeUIActive", "listLimitGradeUIActive", HeroStars::Size::Middle};
        Bound<Sprite> m_sprUnitType{"m_sprUnitType"};
        BoundList<Label> listLblStat{"Group_InfoDefault/listLblStat", 4};
        BoundList<Label> listLblLevelBuff{"Group_InfoDetail/listLblLevelBuff", 4};
        BoundList<Label> listLblOtherBuff{"Group_InfoDetail/listLblOtherBuff", 4};
        BoundGroup<ExploreStats> explore{"Group_InfoDefault_ExploreBattle"};
        BoundGroup<ExploreStats> exploreDetail{"Group_InfoDetail_ExploreBattle"};
        Bound<SceneObject> Group_InfoDefault{"Group_InfoDefault"}, Group_InfoDetail{"Group_InfoDetail"};
        Bound<Label> lblInfoStat{"lblInfoStat"};
        Bound<Button> btnLevel{"btnLevel"}, btnInfoChange{"btnInfoChange"}, btnInfoDetail{"btnInfoDetail"};
        Bound<SceneObject> objInfoDetail{"objInfoDetail"};
    };

    explicit HeroDetailPanel(const char* name) : panel(name) {}
    void Bind(GUIDisplay& window);
    void Show(const HeroObj& hero, const Util::HeroStep& looked);
    bool Fold();  // back to the short form; false: it was already

    BoundGroup<Panel> panel;

private:
    void ShowLevel(const HeroObj& hero, const Util::HeroStep& looked);
    void ShowStats();
    void Unfold(bool unfold);
    Routine FoldLater();
    void ExplainLevel();

    Ref<GUIDisplay> m_window;
    ObjID m_hero;
    bool m_isExplore = true, m_isUnfolded = false;
    RoutineHandle m_folding;
};

}  // namespace game
