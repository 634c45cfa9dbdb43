// Lists the chapters of the suppression, or of its current events, with the player's progress in each. Also shows the
// rewards for all his stars.
//     Open<GUI_SuppressionWindow>({EnumExploreBattleType::Suppression});
#pragma once
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/PointTrack.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {
// Declared only, since the header uses it by reference; the source file includes its definition.
struct UI_EXPLORE_BATTLE_POINT_REWARD;

// A window for one type of suppression at a time: m_param decides which chapters are listed and
// whether the star track or the event part is visible. The blocks hold no progress of their own
// but draw the Chapter they are given.
class GUI_SuppressionWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        EnumExploreBattleType ExploreBattleType{};
    };
    // Open means that it can be entered but still lacks stars. Complete chapters can be entered as
    // well; only Locked ones refuse.
    enum class State { Locked, Complete, Open };
    // A snapshot made by ChapterOf. It doesn't follow later progress, so the list is rebuilt
    // instead.
    struct Chapter : TutorialSheetItem {
        std::int64_t kind = 0, number = 0;  // row in the client's table; number within its type
        EnumExploreBattleType type{};
        State state{};
        std::int64_t stars = 0, maxStars = 0;
        // Compares every field and the base, so two snapshots of one chapter differ once its stars
        // change.
        bool operator==(const Chapter&) const = default;
    };
    // The common base of the blocks for the five templates. Bounce finds the blocks through this
    // type, whichever template they use.
    class ChapterBlock : public UISheetBlock<Chapter> {
    public:
        // Tells OnClickChapter which of the block's three buttons was touched.
        enum Touched { Stages, Story, Stars };
        Bound<Label> lbl_title{"btn_Chapter/lbl_title"}, lbl_storytitle{"Object_story/lbl_storytitle"},
            lbl_story{"Object_story/lbl_story"}, lbl_Chapter{"btn_Star/lbl_Chapter"};
        Bound<SceneObject> Object_chapterclear{"Object_chapterclear"}, Object_story{"Object_story"};
        Bound<Sprite> titlebg{"titlebg"}, leftline{"leftline"}, rightline{"rightline"};
        Bound<TextureWidget> chapterTex{"chapterTex"};
        Bound<Button> btn_Chapter{"btn_Chapter"}, btn_story{"Object_story/btn_story"}, btn_Star{"btn_Star"};
        Bound<Animator> scrollanimator{""};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Chapter& chapter) override;
    };

    Bound<UISheet> sheet_chapterlist{"sheet_chapterlist"};
    Bound<SceneObject> obj_sheet_reward{"obj_sheet_reward"}, obj_star{"obj_star"}, obj_gruop_event{"obj_gruop_event"};
    // Filled and moved only by ShowRewards, OnRefreshed and OnRewarded.
    PointTrack pointRewards{"obj_sheet_reward/sheet_pointReward", "obj_sheet_reward/prog_pointReward"};
    Bound<Label> lbl_star{"obj_star/lbl_star"};
    Bound<Label> lbl_event_title{"obj_gruop_event/lbl_event_title"}, lbl_event_sub{"obj_gruop_event/lbl_event_sub"},
        lbl_time{"obj_gruop_event/lbl_time"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    bool IsEvent() const { return m_param.ExploreBattleType == EnumExploreBattleType::SuppressionEvent; }
    void ShowChapters();
    void ShowRewards();
    void ShowEvent();
    void OnClickChapter(Chapter& chapter, int touched);
    void OnClickReward(PointStep& step);
    void OnRewarded(const UI_EXPLORE_BATTLE_POINT_REWARD& rewarded);
    void OnDragStart();
    void OnDragFinish();
    Routine Bounce();

    PARAM m_param;
    // Horizontal pointer positions; their difference gives the length and direction of the drag to
    // Bounce.
    float m_dragStart = 0, m_dragFinish = 0;
    bool m_isHard = false;  // the list was moving fast after the drag
    // Checked by OnDragFinish so that a second bounce doesn't start beside a running one.
    RoutineHandle m_bouncing;
};

}  // namespace game
