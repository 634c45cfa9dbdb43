// The bar at the bottom of the main screen: the chat, the button between home and the field map, the next mission and
// chapter, and buttons for what needs the player's attention.
#pragma once
#include "engine/Animator.h"
#include "model/missions/MissionContainer.h"
#include "ui/main/BottomMenuBarBase.h"
#include "ui/main/IMainMenuBar.h"
#include "ui/main/MainStatusButtons.h"

namespace game {

class FieldRoot;
struct UI_MISSION_REWARD_RECEIVE;
struct ZoomParam;

class GUI_MainBottomMenuBar final : public BottomMenuBarBase, public IMainMenuBar {
public:
    struct MissionNotice {
        Bound<UIButtonEx> btn_Notice{"btn_Notice"}, btn_Icon{"btn_Icon"};
        Bound<Label> lbl_Notice{"btn_Notice/lbl_Notice"}, lbl_MissionType{"lbl_MissionType"};
        Bound<Label> lbl_Badge{"lbl_Badge"};
        Bound<Animator> _buttonAnim{"_buttonAnim"};

        // `mission` is null if nothing is left to do, or if the notice shows the next chapter.
        MissionContainer::Mission mission;
        const gen::COMMON_MISSION_GROUP_INFO_TABLE* nextChapter = nullptr;
        EnumMissionType MissionType{};
        bool isRewarded = false;  // while the animation of a reward plays; nothing else changes the effect then
    };
    class StatusBlock : public UISheetBlock<StatusButton> {
    public:
        Bound<Sprite> m_sprIcon{"m_sprIcon"};
        Bound<Label> m_lblNoticeCnt{"m_lblNoticeCnt"}, m_lblTime{"m_lblTime"};
        Bound<ProgressBar> m_prgDimmed{"m_prgDimmed"};
        Bound<SceneObject> m_dimmedLock{"m_dimmedLock"};
        KeptUIEffect effect{"fxNode"}, unlockEffect{"fxUnlockNode"};

        void PlayUnlock() { m_unlock = run(Unlock()); }

    protected:
        void OnUpdatedBlock(const StatusButton& button) override;

    private:
        Routine Unlock();
        RoutineHandle m_unlock;
    };

    Bound<SceneObject> m_missionMenu{"m_missionMenu"};
    BoundGroups<MissionNotice> MissionNotices{"m_missionMenu/MissionNotices", 2};
    Bound<UIButtonEx> m_btnToggleWorld{"m_btnToggleWorld"};
    Bound<Sprite> m_spriteRightButton{"m_btnToggleWorld/m_spriteRightButton"};
    Bound<UISheet> m_sheetStateButton{"m_sheetStateButton"};
    Bound<Animator> m_AnimAppearEffect{"m_AnimAppearEffect"};

    GUI_MainBottomMenuBar() { m_closedLifeTime = -1; }  // kept when closed: it comes back after each window

    // Where rewards fly to, and where guides point; null while no such mission is shown.
    SceneObject* GetValidMissionNotice(EnumMissionType type) const;
    SceneObject* GetValidGuideChapterMissionNotice() const;
    SceneObject* GetValidGuideChapterMissionNoticeBtn() const;

    void OnAppearMenu() override { m_AnimAppearEffect->play("gui_mainbottommenubar_drag_out"); }
    void OnDisappearMenu() override { m_AnimAppearEffect->play("gui_mainbottommenubar_drag_in"); }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    MissionNotice* NoticeOf(EnumMissionType type) const;
    void ShowWorldButton();
    void OnClickToggleWorld();

    void ShowMissions();
    void ShowEffect(MissionNotice& notice);
    void OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded);
    void OnClickNotice(int slot);
    void OnClickIcon(int slot);

    void ShowStatusButtons();
    void PassTime();
    void ShowButtons();
    void TellOfRegion();
    void OnShowLevelChanged(const ZoomParam& zoom);
    void OnClickStatusButton(StatusButton& button);

    MainStatusButtons m_buttons;
    Ref<FieldRoot> m_regionToldIn;
};

}  // namespace game
