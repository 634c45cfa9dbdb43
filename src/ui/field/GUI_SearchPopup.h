// Searches the field map for a monster, a resource or an Empire base, starting from the player's base or one of his
// outposts.
//     Open<GUI_SearchPopup>({.mission = EnumMissionCategory::KillElite});
#pragma once
#include "core/Enums.h"
#include "core/ObjID.h"
#include "ui/field/SearchButtons.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SearchPopup final : public PopupDisplay {
public:
    struct PARAM {
        EnumMissionCategory mission{};  // opens the tab with the targets of this mission
    };
    enum Tab { Monster, EliteMonster, NpcBase, ResourceIsland, Suppression, None };

    struct Target {
        int index = 0;  // in its tab
        ObjID id;
        std::int64_t level = 0;
        std::string_view nameKey, spriteKey;
        int grade = -1;  // how well the player has beaten it, 0 to 3; -1: not graded
        bool isFirstKill = false, isChosen = false;
        bool operator==(const Target&) const = default;
    };
    class TargetBlock : public UISheetBlock<Target> {
    public:
        Bound<SceneObject> obj_level{"obj_level"}, go_FirstKill{"go_FirstKill"}, obj_Selected{"obj_Selected"};
        Bound<Label> lbl_level{"obj_level/lbl_level"}, lbl_name{"lbl_name"};
        BoundList<Sprite> spr_clearGrade{"spr_clearGrade", 3}, spr_clearGradeBG{"spr_clearGradeBG", 3};
        Bound<Sprite> spr_portrait{"spr_portrait"};

    protected:
        void OnUpdatedBlock(const Target& target) override;
    };
    struct Gap {  // in place of a target that isn't available
        int index = 0;
        bool operator==(const Gap&) const = default;
    };
    class GapBlock : public UISheetBlock<Gap> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_empty";

    protected:
        void OnUpdatedBlock(const Gap&) override {}
    };
    struct Start {
        ObjID id;  // empty: a free place for an outpost
        int place = 0;
        bool isDimmed = false, isChosen = false;
        bool operator==(const Start&) const = default;
    };
    class StartBlock : public UISheetBlock<Start> {
    public:
        Bound<SceneObject> goName{"goName"}, goSelected{"goSelected"};
        Bound<Label> lbl_name{"goName/lbl_name"};
        Bound<Sprite> spr_portrait{"spr_portrait"};

    protected:
        void OnUpdatedBlock(const Start& start) override;
    };
    struct Buttons {
        SearchButtons search{"btnExecFree", "btnExecGold", "btnExecGold/lblCashPrice"};
    };

    BoundList<UIButtonEx> m_TabButtons{"m_TabButtons", 5};
    Bound<UISheet> sheet_searchList{"sheet_searchList"}, sheet_startObj{"sheet_startObj"};
    Bound<SceneObject> go_freeSearchRemainCount{"go_freeSearchRemainCount"};
    Bound<Label> lbl_freeSearchRemainCount{"go_freeSearchRemainCount/lbl_freeSearchRemainCount"};
    Bound<Label> lbl_getFreeSearchRemainTime{"go_freeSearchRemainCount/lbl_getFreeSearchRemainTime"};
    Bound<SceneObject> go_freeSearchDetail{"go_freeSearchDetail"};
    enum { kUsual, kWithAllies };
    BoundGroups<Buttons> listExecUIData{"listExecUIData", 2};
    Bound<Toggle> toggleIncludeAlly{"listExecUIData1/toggleIncludeAlly"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    void ShowTargets();
    void ShowStarts();
    void ShowPoints();
    void ChooseTab(int tab);
    void OnClickTab(int button);
    void OnClickTarget(Target& target);
    void OnClickStart(Start& start);
    const Target* Chosen() const;  // null when nothing can be searched
    void Search();

    PARAM m_param;
    int m_tab = Monster, m_target = 0;
    ObjID m_start;
};

}  // namespace game
