// Upgrades a building by one step. Shows what it takes and brings, with buttons to begin it and to finish it for gold.
//     Open<GUI_BuildingUpgradeWindow>({.buildingPosition = castle->BuildingPosition()});
// The position of a building that is the only one of its kind is the kind's number.
#pragma once
#include "core/Ptr.h"
#include "model/player/StepPrice.h"
#include "ui/base/BuildingLines.h"
#include "ui/base/BuildingView.h"
#include "ui/controls/BoxHint.h"
#include "ui/controls/Controls.h"
#include "ui/controls/EventDiscount.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/messages/MessageBox.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct BuildingObj;
struct BuildingRow;

class GUI_BuildingUpgradeWindow final : public WindowDisplay,
                                        public IUseWindowTitleMenuBar,
                                        public IUseWindowTitleMenuBarBuildingInfo {
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;
        bool isOpendOverTimePopup = false;  // the player comes back to GUI_ConstructionOverTimePopup
    };
    struct Requirement {
        ObjID id;
        std::string text;  // how much of it the player has, or the building's name
        int level = 0;     // that is required; 0 for a price
        bool ok = false;
        std::int64_t price = 0;  // the amount to pay, if any
        bool operator==(const Requirement&) const = default;
    };
    class RequirementBlock : public UISheetBlock<Requirement> {
    public:
        Bound<Sprite> m_sprIcon{"m_sprIcon"}, m_sprStateOk{"m_sprStateOk"};
        Bound<Label> m_lblContents{"m_lblContents"}, m_lblBuildingName{"m_lblBuildingName"};
        Bound<Label> m_lblBuildingLevel{"m_lblBuildingLevel"};

    protected:
        void OnUpdatedBlock(const Requirement& requirement) override;
    };
    enum class SubLevel { Achieved, Current, Goal };
    class SubLevelBlock : public UISheetBlock<SubLevel> {
    public:
        Bound<Sprite> sprBack{"sprBack"}, sprAchieve{"sprAchieve"}, sprNow{"sprNow"};

    protected:
        void OnUpdatedBlock(const SubLevel& step) override;
    };

    Bound<UISheet> m_sheetSubLevel{"m_objSublevelGroup/m_sheetSubLevel"}, m_sheetRequirements{"m_sheetRequirements"};
    BuildingLineSheet m_sheetDetailNextLevelInfo{"m_sheetDetailNextLevelInfo", "m_objPropertySingleLine"};
    Bound<SceneObject> m_objSublevelGroup{"m_objSublevelGroup"};
    Bound<UIButtonEx> m_btnCompleteNow{"m_btnCompleteNow"}, m_btnUpgrade{"m_btnUpgrade"};
    Bound<Label> m_lblCompleteGold{"m_btnCompleteNow/m_lblCompleteGold"},
        m_lblUpgradeBtn{"m_btnUpgrade/m_lblUpgradeBtn"};
    Bound<Label> m_lblUpgradeTime{"m_btnUpgrade/m_lblUpgradeTime"}, m_lblNextLevelValue{"m_lblNextLevelValue"};
    Bound<Label> m_lblMaxLevelText{"m_lblMaxLevelText"}, m_lblNextLevelText{"m_lblNextLevelText"};
    BoundGroup<EventDiscount> immediateDiscount{"immediateDiscount"}, upgradeDiscount{"upgradeDiscount"};
    Bound<SceneObject> go_Tooltip_Pos{"go_Tooltip_Pos"};
    Bound<BoxHint> boxHint{"go_AutoResourceUse_Tooltip"};

    SceneObject* GetRequirementFailObject() const;  // the first row that isn't met; null without any
    // Also for the popup that asks whether gold may keep the hired builder longer.
    void SendUpgradeBuilding(bool isRightNow, bool AcceptToUseGold);

    std::string MainTitle() const override { return {}; }
    std::string BuildingNameTitle() const override;
    std::string BuildingLevelTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    StepPrice PriceNow() const;  // of the next step
    Ptr<const BuildingObj> Building() const;
    const BuildingRow* NextStep() const;  // null at the highest level
    PARAM WayBack() const { return {m_param.buildingPosition}; }

    void ShowAll();
    void ShowSupplies();  // what the step takes, and how much of it the player has
    void LeaveIfUnderWay();
    void ShowRequirements();
    void ShowSubLevels();
    void ShowPrice();
    void GuideAnew();
    void ShowNextLevel();
    void ShowDiscounts();
    void OnClickRequirement(Requirement& requirement);
    void LeadToBuilding(const Requirement& requirement);

    void OnClickComplete();
    void OnClickUpgrade();
    void BuyNow(const BuildingRow* step, std::int64_t gold);
    bool CheckSlotState();

    PARAM m_param;
    std::int32_t m_shown = 0;  // the place that the camera has turned to
    BuildingView m_view;
};

}  // namespace game
