// Upgrades an outpost: shows what the next level brings and costs.
//     Open<GUI_OutpostUpgradeWindow>({.outpost = id});
#pragma once
#include "core/Ptr.h"
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/NeedSheet.h"

namespace game {
// Declares the upgrade window, which also feeds the shared title bar: MainTitle stays empty, and
// the outpost's name and level are given through the building titles instead. ItemData and Block
// make up the list of changes, while the needs have a sheet of their own. Apart from the controls
// only the outpost's id is kept.
struct FODIsleOutpost;

class GUI_OutpostUpgradeWindow final : public WindowDisplay,
                                       public IUseWindowTitleMenuBarToClose,
                                       public IUseWindowTitleMenuBarBuildingInfo {
public:
    struct PARAM {
        ObjID outpost;
    };
    // The key is a view and owns no text, so what it points to must outlive the row. ShowAll
    // passes string literals, which last as long as the program.
    struct ItemData {
        std::string_view nameKey;
        std::int64_t value = 0;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Value{"lbl_Value"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Sprite> sprBuilding{"sprBuilding"};
    // The next level's label and plate lie under this object, so ShowAll hides just this one at
    // the highest level.
    Bound<SceneObject> goLevelUI_Next{"goLevelUI_Next"};
    Bound<Label> lblLevelUI_Next{"goLevelUI_Next/lblLevelUI_Next"};
    Bound<Sprite> sprLevelUIBG_Next{"goLevelUI_Next/sprLevelUIBG_Next"};
    Bound<Label> lblNextLevelText{"lblNextLevelText"}, lblMaxLevel{"lblMaxLevel"}, lblUpgradeTime{"lblUpgradeTime"};
    Bound<UISheet> sheetInformation{"sheetInformation"};
    NeedSheet needs{"sheetRequirement"};
    Bound<UIButtonEx> btnUpgrade{"btnUpgrade"};

    std::string MainTitle() const override { return {}; }
    std::string BuildingNameTitle() const override;
    std::string BuildingLevelTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    Ptr<const FODIsleOutpost> Outpost() const;  // null once it is gone
    void ShowAll();
    void OnClickUpgrade();

    PARAM m_param;
};

}  // namespace game
