// For developers: puts two armies together and has the server fight a battle between them. All input is saved, and a
// side's squads can be kept as a template.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "ui/controls/Controls.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct DEBUG_BATTLE_BUFF_VALUE_CHANGED;

class GUI_DebugBattlePopup final : public DebugWindow {
public:
    // Squads per side. Load, OnReset and OnTemplateLoad keep both armies at this size, and unused
    // squads are simply empty.
    static constexpr std::size_t MAX_TROOP_COUNT = 20;
    // The deploy count is sent only if toggleMaxDeploy is on, otherwise 0 is sent. The other two
    // are the unit counts OnDeploy gives to soldiers and to vehicles or aircraft.
    static constexpr int MAX_DEPLOY_COUNT = 40, MAX_SOLDIER_COUNT = 750, MAX_MECHANIC_COUNT = 150;
    // The values are saved as numbers and index the list of type names, so new types belong at the
    // end of both.
    enum MonsterType { MapSetting, Monster, District, Forgotten };  // the enemy; the server fills Monster and District
    using Squad = std::vector<ObjID>;                               // the hero first; ids hold level, grade and count
    using Troop = std::vector<Squad>;
    // A named copy of one side's squads. It is not tied to a side and may hold fewer squads than
    // an army.
    struct Template {
        std::string Name;
        Troop Troops = {};
    };

    struct SquadData {
        std::size_t troopIndex;
    };
    class SquadBlock : public UISheetBlock<SquadData> {
    public:
        Bound<Label> lblTroop{"lblTroop"};

    protected:
        void OnUpdatedBlock(const SquadData& item) override;
    };
    // One row of the unit sheet. It holds copies, so a change takes effect only when OnUnitChanged
    // writes unitID back into the squad at position order.
    struct UnitData {
        bool isAttacker = false;
        std::size_t order = 0;
        ObjID unitID, heroID;
    };
    // Editing and clearing both end in Commit, which corrects the values and notifies the popup
    // only if the unit really changed.
    class UnitBlock : public UISheetBlock<UnitData> {
    public:
        Bound<Label> lblOrder{"lblOrder"}, lblUnitName{"lblUnitName"};
        Bound<PopupList> popupUnitType{"popupUnitType"};
        Bound<Input> inputUnitKind{"inputUnitKind"}, inputUnitGrade{"inputUnitGrade"}, inputUnitLevel{"inputUnitLevel"},
            inputUnitCount{"inputUnitCount"};
        Bound<Button> btnClear{"btnClear"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const UnitData& item) override;

    private:
        void OnEdited();
        // An empty id goes through the same correction as typed input. The row's place in the
        // squad remains, and such entries are dropped when the battle is sent.
        void OnClear() { Commit({}); }
        void Commit(const ObjID& unit);
        // True while OnUpdatedBlock fills the controls, so that OnEdited does not take this for
        // input.
        bool m_isWriting = false;
    };

    Tabs sides{"btn_Side", nullptr, 2};  // the player's army, the other one
    Bound<UISheet> sheetTroop{"sheetTroop"}, sheetSquad{"sheetSquad"};
    Bound<Button> btnClose{"btnClose"}, btnRunBattle{"btnRunBattle"}, btnDeploy{"btnDeploy"}, btnBuff{"btnBuff"},
        btnReset{"btnReset"};
    Bound<Button> btnTemplateAdd{"go_Template/btnTemplateAdd"}, btnTemplateDelete{"go_Template/btnTemplateDelete"},
        btnTemplateSave{"go_Template/btnTemplateSave"}, btnTemplateLoad{"go_Template/btnTemplateLoad"};
    Bound<Toggle> toggleDisplayTheSelectedUnit{"toggleDisplayTheSelectedUnit"}, toggleMaxDeploy{"toggleMaxDeploy"},
        toggleRefreshBattleQdtOfServer{"toggleRefreshBattleQdtOfServer"}, toggleServerBattleOn{"toggleServerBattleOn"},
        toggleReplay{"toggleReplay"};
    Bound<PopupList> popupMonsterType{"popupMonsterType"}, popupTemplate{"go_Template/popupTemplate"};
    Bound<Input> inputMonsterKind{"go_MonsterKind/inputMonsterKind"},
        inputTemplateName{"go_Template/inputTemplateName"};
    Bound<Label> lblMonsterType{"lblMonsterType"};
    Bound<SceneObject> go_MonsterKind{"go_MonsterKind"}, go_Template{"go_Template"};

    // Adds a template with `troopCount` squads, each with the next hero and the next unit of the category.
    void CreateTemplate(EnumCategory unitCategory, int troopCount, int unitCount);

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    // With no tab selected the index is negative, and the player's army is used instead.
    Troop& Edited() { return m_troops[static_cast<std::size_t>(std::max(sides.Selected(), 0))]; }
    Template* Selected();  // the chosen template, or null
    void Load();
    void Save();
    void SaveAndShow();
    void ShowAll();
    void ShowUnits();
    void ShowTemplates();
    void ShowMonster();

    void OnSide(int side);
    void OnSelectSquad(SquadData& item);
    void OnUnitChanged(UnitData& item);
    void OnBuffChanged(const DEBUG_BATTLE_BUFF_VALUE_CHANGED& changed);
    void OnMonsterType();
    void OnTemplateChosen();
    void OnTemplateName();
    void OnTemplateAdd();
    void OnTemplateDelete();
    void OnTemplateSave();
    void OnTemplateLoad();
    void OnDeploy();
    void OnReset();
    void OnBuff();
    void OnRunBattle();

    // Index 0 is the player's army and 1 the enemy's, the same as the tabs. The lists of factors
    // below use the same order.
    std::array<Troop, 2> m_troops;
    // Factors indexed by EnumStatType, 1 meaning unchanged. A list may be shorter than the number
    // of stats.
    std::array<std::vector<float>, 2> m_statScales;
    std::vector<Template> m_templates;
    // Index into m_templates, or -1 for none. It can be past the end after a deletion, so go
    // through Selected().
    int m_template = -1;
    // The squad shown in the unit sheet, always below MAX_TROOP_COUNT.
    std::size_t m_squad = 0;
};

}  // namespace game
