// Presents a new hero: who he is, what he can do, and how strong he is at the start.
//     co_await Closed(Open<GUI_DirectOfficerWindow>({.HeroKIND = kind}));
#pragma once
#include "ui/heroes/HeroStats.h"
#include "ui/system/WindowDisplay.h"

namespace game {
struct HeroRow;

class GUI_DirectOfficerWindow final : public WindowDisplay {
public:
    struct PARAM {
        std::uint64_t HeroKIND = 0;
    };
    struct BgInfo {  // the background for one rarity
        Bound<SceneObject> bgEffectTransform{"bgEffectTransform"};
    };
    struct HeroSkillInfo {
        Bound<Button> btn_heroSkill{""};
        Bound<Sprite> spr_heroSkill{"spr_heroSkill"};
    };
    static constexpr int kRarities = 4, kSkills = 10;

    Bound<Sprite> spr_heroPicto{"spr_heroPicto"};
    Bound<Label> lbl_heroName{"lbl_heroName"}, lbl_heroGrade{"lbl_heroGrade"}, lbl_statTypeName{"lbl_statTypeName"};
    BoundGroups<BgInfo> list_bgInfo{"list_bgInfo", kRarities};
    Bound<TextureWidget> bg3Texture{"bg3Texture"}, bg4Texture{"bg4Texture"};
    BoundGroups<HeroSkillInfo> list_heroSkills{"list_heroSkills", kSkills};  // those for explore battles first
    // The stats have two pages: for battles in which the hero fights himself, and for the squad that he leads.
    Bound<Button> btn_changeStatType{"btn_changeStatType"};
    BoundGroup<ExploreStats> exploreBattle{"obj_exploreBattleRoot"};
    Bound<SceneObject> obj_troopsRoot{"obj_troopsRoot"};
    Bound<Label> lbl_troop_CP{"obj_troopsRoot/lbl_troop_CP"};
    Bound<Label> lbl_troop_BaseDamage{"obj_troopsRoot/lbl_troop_BaseDamage"};
    Bound<Label> lbl_troop_Defense{"obj_troopsRoot/lbl_troop_Defense"};
    Bound<Label> lbl_troop_MaxLife{"obj_troopsRoot/lbl_troop_MaxLife"};
    Bound<SceneObject> obj_exploreSkillGroup{"obj_exploreSkillGroup"}, obj_squadSkillGroup{"obj_squadSkillGroup"};
    Bound<SceneObject> go_effectRoot{"go_effectRoot"}, go_statInfoEffet{"go_statInfoEffet"};
    Bound<Button> btn_exit{"btn_exit"};

    // Lies above popups, too, and keeps key presses from the windows below.
    int DisplayLayerID() const override { return MainGUIManager::OverPopup; }
    bool UseAnyKeyInput() const override { return true; }
    bool CutoffAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnKeyDown(Key key) override;

private:
    void ShowHero();
    void ShowSkills();
    void ShowStats();
    void ShowPage();
    void ShowModel();
    Routine StepUp();
    Routine WaitForInput();
    void OnClick_ChangeStatType();
    void OnClick_HeroSkill(int icon);
    void OnClick_Exit();
    std::int64_t Kind() const { return static_cast<std::int64_t>(m_param.HeroKIND); }

    PARAM m_param;
    std::vector<ObjID> m_skills;  // in the order of their icons
    std::size_t m_exploreSkills = 0;
    bool m_isExplore = true, m_canInput = false;
    RoutineHandle m_steppingUp, m_waiting;
};

}  // namespace game
