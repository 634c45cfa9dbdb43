// The camp of the player's heroes: who they are, what they lead, and how they rise. All panels show the hero who is
// chosen in the list.
//     Open<GUI_HeroCampWindow2>({.hero = hero});  // without `hero`: the one who needs the player most
#pragma once
#include "engine/ScrollView.h"
#include "ui/heroes/CampHeroes.h"
#include "ui/heroes/HeroCorePanel.h"
#include "ui/heroes/HeroCoreView.h"
#include "ui/heroes/HeroDetailPanel.h"
#include "ui/heroes/HeroEquipmentPanel.h"
#include "ui/heroes/HeroGradePanel.h"
#include "ui/heroes/HeroRise.h"
#include "ui/heroes/HeroStatePanel.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"
#include "ui/troops/SquadEditor.h"

namespace game {
struct DATA_BASE_INFO_USER_TIMEDTASK;
struct UI_EQUIPMENT_UPGRADE;
namespace proto {
struct GS_HERO_SKILL_RANDOM_ACK;
}

class GUI_HeroCampWindow2 final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum Tab { Squad, Skill, Core, kTabs };
    struct PARAM {
        bool cameraFocusAtBuildingOnClose = true;  // false: the camera stays where it is
        ObjID hero = {};                           // shown at first
        Tab tab = Skill;
        ObjID equipment = {};  // a piece that the hero wears; opened instead of the tab
    };
    struct Gain : Component {  // what a new level adds to the hero's stats
        Bound<Animator> animator{""};
        BoundList<Label> lblStats{"lblStats", 4};
    };

    Bound<UISheet> sheetHeroList{"sheetHeroList"};
    Tabs tabs{"listTopMenuTabs", nullptr, kTabs};
    Bound<SceneObject> goUpgradeNudge{"goUpgradeNudge"};
    HeroDetailPanel details{"detailUI"};
    HeroStatePanel state{"stateUI"};
    SquadEditor squad{"squadInfoUI"};
    HeroGradePanel grades{"skillUI"};
    BoundGroups<ItemSlot> m_EquipmentSlotUIs{"m_EquipmentSlotUIs", 3};
    Bound<SceneObject> goEquipmentSlotLock{"goEquipmentSlotLock"};
    Bound<Animator> aniEquipmentSlotUnlock{"aniEquipmentSlotUnlock"};
    HeroEquipmentPanel equipment{"equipmentUI"};
    HeroCoreView coreView;
    HeroCorePanel cores{"coreUI"};
    Bound<SceneObject> goCoreTapLock{"goCoreTapLock"};
    Bound<Animator> aniCoreActive{"aniCoreActive"};
    HeroRise rise{"aniGradeUp"};
    Bound<Gain> goOriLevelUpStat{"rootLevelUpStat/goOriLevelUpStat"};  // cloned if an earlier gain is still shown
    Bound<Button> btnStoryUI{"btnStoryUI"}, btnShowCutscene{"btnShowCutscene"};
    Bound<SceneObject> goStory{"goStory"};
    Bound<ScrollView> svStory{"goStory/svStory"};
    Bound<Label> lblStory{"goStory/svStory/lblStory"};

    // The hero has risen in grade. Other news waits until the last effect of it is over.
    bool IsRising() const { return m_isRising; }

    std::string MainTitle() const override;
    void OnGoBackFromTitleMenu() override;
    bool UseAnyTouchInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    PARAM WayBack() const { return {m_param.cameraFocusAtBuildingOnClose, m_hero, m_tab, equipment.Piece()}; }
    Ptr<const HeroObj> Hero() const;

    void Begin();
    void ShowAll();
    void ShowList();
    void ShowPanels();
    void ShowEquipment();
    void ShowModel();
    bool Forget(EnumNewMark mark);  // deletes the hero's mark; true: the player sees this for the first time
    void Tick();

    // Whatever leads away from the squad that is being edited
    void Leave(std::function<void()> then);
    Routine AskAndLeave(std::function<void()> then);
    void OnClickHero(CampHero& hero);
    void OnTapTab(int tab);
    void OnTapCores() { OnTapTab(Core); }
    Routine TurnToCores();  // or back to the hero
    void OnTab(int tab);
    void OnTapEquipment(int slot);
    void OnClickEquipment(int slot);
    void OnClickEquipmentClose() { OnTab(m_tab); }
    void Select(const ObjID& hero);
    void EndEffects();  // of the hero who was shown
    void EndRise();
    void GoBack();

    void OnHeroChanged(const DATA_BASE_INFO_HERO& changed);
    Routine TellRise(Util::HeroStep from);
    Routine TellLevel(std::int32_t from, std::int32_t to);
    Gain& FreeGain();
    Routine TellUnlocked();
    void OnTaskChanged(const DATA_BASE_INFO_USER_TIMEDTASK& changed);
    void OnEquipmentRaised(const UI_EQUIPMENT_UPGRADE& raised);
    void EndSlotEffects();
    void OnSkillDrawn(const proto::GS_HERO_SKILL_RANDOM_ACK& answer);
    void TakeDrawnSkills();
    void ShowStory(bool shown);
    void OnClickStory() { ShowStory(!goStory->activeSelf()); }
    void OnClickCutscene();
    Routine Guide();

    struct Pose {  // of the model
        ObjID hero;
        EnumHeroState state{};
        bool operator==(const Pose&) const = default;
    };
    PARAM m_param;
    ObjID m_hero;
    Tab m_tab = Skill;
    Pose m_pose;
    Ref<GUI_ModelView> m_model;
    std::vector<ObjID> m_worn;  // the hero's equipment, in the order of the slots
    bool m_isAtCores = false;   // the cores stand in the hero's place
    bool m_isRising = false;
    bool m_isTelling = false;  // the new grade is being presented; the panels stay as they were
    std::vector<Ref<Gain>> m_gains;
    RoutineHandle m_leaving, m_turning, m_rising, m_unlocking;
};

}  // namespace game
