// Lists the guild's buildings: those that stand, those that it can build or put up again, and its gem mines; also the
// resources that it has gathered for them. From here the player goes to a building, or chooses the place of a new one
// on the field map.
//     LeaveFor("GUI_GuildBuildingWindow", {}, GUI_GuildBuildingWindow::PARAM{.category = type, .shown = kind});
#pragma once
#include "core/FieldCell.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GuildBuildingRows.h"
#include "ui/guild/GuildMineRows.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_GuildBuildingWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // Except for GemMine, these are the categories that buildings have.
    enum Category { Ground = 1, Defence, DefenceWall, Asset, Special, GemMine };
    struct PARAM {
        int category = 0;               // 0: Ground
        EnumGuildBuildingKind shown{};  // the building that the list scrolls to
    };
    struct CategoryMark {
        Bound<Label> lblCategory{"lblCategory"};
        Bound<SceneObject> goNewMark{"goNewMark"};
    };
    struct Tax {
        Bound<Sprite> sprIcon{"sprIcon"};
        Bound<Label> lblValue{"lblValue"};
    };
    Tabs tabs{"btnCategory", nullptr, GemMine};
    BoundGroups<CategoryMark> marks{"btnCategory", GemMine};
    BoundGroups<Tax> listAssetTaxUI{"listAssetTaxUI", 4};  // food, oil, iron, dollars
    Bound<Label> lblRebuildPoint{"lblRebuildPoint"}, lblRebuildEndTime{"lblRebuildEndTime"};
    Bound<UISheet> sheetBuilding{"sheetBuilding"}, sheetGemMine{"sheetGemMine"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void Begin();
    void OnCategory(int tab) { m_param.category = tab + 1; }
    void OnTapCategory(int tab);
    void ShowCategories();
    void ShowTaxes();
    void ShowRebuildPoints();
    void ShowPage();

    void OnClickBuilding(GuildBuildingRow& row, int tap);
    void OnClickWalls(WallSummary& walls);
    void OnClickWall(WallWork& work);
    void OnClickMine(MineRow& row, int number);
    void Rebuild(ObjID building);
    void GoToWall(ObjID wall);
    void GoTo(const ObjID& target, FieldCell place);
    void ChoosePlace(const ObjID& building, int level, bool again);

    PARAM m_param;
};

}  // namespace game
