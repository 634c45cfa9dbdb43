// The secret safe: all treasures, what their skills bring, and how long these still run or cool down.
//     Open<GUI_SecretsafeInfoWindow>();
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct Treasure;

class GUI_SecretsafeInfoWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // A row holds only the ID and no state, so each drawing and each click looks up the treasure
    // anew and can't act on old values.
    struct ItemData : TutorialSheetItem {  // _TutorialKey is the treasure
        std::uint64_t ContentID() const { return _TutorialKey.ContentID(); }
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "Secretsafe_Slot1";
        Bound<Label> m_lblSkillName{"m_lblSkillName"}, m_lblSkillDesc{"m_lblSkillDesc"};
        Bound<Sprite> m_sprBuffValueBG{"m_sprBuffValueBG"}, m_sprSkillBG{"m_sprSkillBG"};
        Bound<Label> m_lblBuffValueText{"m_lblBuffValueText"}, m_lblSkillLevel{"m_lblSkillLevel"};
        // Badge with the number of changed entries for this treasure; hidden when there are none.
        Bound<SceneObject> m_goNewAlarm{"m_goNewAlarm"};
        Bound<Label> m_lblNewAlarmCount{"m_goNewAlarm/m_lblNewAlarmCount"};
        Bound<SceneObject> m_goSkillReuseTime{"m_goSkillReuseTime"}, m_goSkillRunningTime{"m_goSkillRunningTime"};
        Bound<Label> m_lblSkillReuseTime{"m_goSkillReuseTime/m_lblSkillReuseTime"};
        Bound<Label> m_lblSkillRunningTime{"m_goSkillRunningTime/m_lblSkillRunningTime"};
        // Fills from 0 to 1 while the skill cools down.
        Bound<ProgressBar> m_barReuseTime{"m_barReuseTime"};
        Bound<UIButtonEx> m_btnUseSkill{"m_btnUseSkill"};
        Bound<Label> m_lblUseSkill{"m_btnUseSkill/m_lblUseSkill"};
        Bound<SceneObject> m_goLocked{"m_goLocked"};
        Bound<Label> m_lblLockName{"m_lblLockName"}, m_lblLockLevel{"m_lblLockLevel"};
        // A treasure has one state at a time, so ShowTimes names an effect for at most one of the
        // two.
        KeptUIEffect running{"m_goFXRunningRoot"}, ready{"m_goFXActiveRoot"};
        void onDisable() override;

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& row) override;

    private:
        // Draws what depends on the treasure's level and lock. OnUpdatedBlock calls it before
        // ShowTimes, with the same Treasure.
        void ShowSkill(const Treasure& treasure);
        void ShowTimes(const Treasure& treasure);
        std::vector<UIRect*> Dimmed() const;  // widgets that turn grey while the treasure is locked
        // Filled once in OnInitialized, where entry i belongs to widget i of Dimmed. A widget
        // added there is covered here too, as long as the list doesn't vary between calls.
        std::vector<Color> m_colors;          // their colours in the layout
    };
    Bound<UISheet> m_sheetSecretGroup{"m_sheetSecretGroup"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    // Brings the list back to its first row.
    void OnRefreshed(const Param& param, bool opening) override;

private:
    // Runs when the items change and once each second, so it should stay cheap and must not move
    // the list.
    void ShowTreasures();
    void OnClickTreasure(ItemData& row);
    // Answers the use button of a block, not a click on the row, and does nothing unless the
    // treasure is ready.
    void OnClickUse(ItemData& row);
};

}  // namespace game
