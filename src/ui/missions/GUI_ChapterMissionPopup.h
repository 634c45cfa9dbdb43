// Shows the missions of the player's current chapter. He can choose the reward of the last one.
//     Open<GUI_ChapterMissionPopup>({.openType = GUI_ChapterMissionPopup::OpenType::ChapterStart});
#pragma once
#include "model/missions/Chapter.h"
#include "ui/controls/AdvertButton.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/missions/MissionCard.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct UI_MISSION_REWARD_RECEIVE;

class GUI_ChapterMissionPopup final : public PopupDisplay {
public:
    enum class OpenType {
        Tutorial,      // all missions are done, or a tutorial shows them; the end of the chapter is celebrated
        ChapterStart,  // the missions appear one after the other
        Default
    };
    struct PARAM {
        OpenType openType = OpenType::Default;
    };
    struct ItemData : TutorialSheetItem {
        ListedMission mission;
        bool hasAppeared = true;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "MissionBlock";
        BoundGroup<MissionCard> card{"go_Root"};
        BoundGroups<ItemSlot> itemSlots{"go_Root/itemSlots", 3};
        Bound<Animator> openAnimator{"go_Root"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> m_lblTitle{"m_lblTitle"};
    Bound<Animator> _UIAnimator{""};
    Bound<UISheet> _missionSheet{"sheet_UnitList"};
    Bound<Button> btn_Close{"btn_Close"};

    BoundGroup<MissionCard> finalMissionSlot{"finalMissionSlot"};
    Bound<Label> subTitle{"finalMissionSlot/subTitle"};
    BoundGroup<ItemSlot> chosenReward{"finalMissionSlot/itemSlots0"};
    Bound<UIButtonEx> buttonSetting{"finalMissionSlot/buttonSetting"};  // chooses the reward of the last mission
    AdvertButton buttonAdReceive{"finalMissionSlot/buttonAdReceive"};
    Bound<SceneObject> FX_ADROOT{"finalMissionSlot/buttonAdReceive/FX_ADROOT"};
    Bound<Label> labelAdReceiveButton{"finalMissionSlot/buttonAdReceive/labelAdReceiveButton"};
    Bound<SceneObject> goToolTip{"finalMissionSlot/goToolTip"};  // tells what an advert would bring
    KeptUIEffect chosenEffect{"finalMissionSlot/FX_ROOT"};
    Bound<SceneObject> _FX_DM{"_FX_DM"};  // marks what the player should touch next
    Bound<Label> labelGuid{"finalMissionSlot/labelGuid"};

    bool IsLeaving() const { return m_isLeaving; }  // it celebrates the chapter and then closes

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    std::optional<ListedMission> Last() const;  // the chapter's last mission, if it has one
    std::vector<ObjID> Chosen() const;          // rewards chosen for the last mission

    void ShowAll();
    void ShowLast();
    void ShowNudge();
    Routine Appear();
    Routine RevealMissions();

    void OnClickMission(ItemData& item);
    void OnClickLast();
    void OnClickAdvert();
    void OnClickChoose();
    void OnClickChosen();
    void Press(const ListedMission& mission, const MissionCard& card);
    void Claim(const ListedMission& mission, const MissionCard& card);
    Routine ClaimLast();
    Routine Choose();
    void OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded);
    Routine Celebrate();

    PARAM m_param;
    const ChapterRow* m_chapter = nullptr;  // the current chapter when the popup opened
    int m_appeared = 0;                     // how many missions have appeared
    bool m_isReady = false;                 // the opening animation has played
    bool m_isOver = false;                  // the last mission's reward is taken
    bool m_hasWatchedAdvert = false;        // that reward was taken with an advert
    bool m_isLeaving = false;
};

}  // namespace game
