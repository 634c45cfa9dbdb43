// Lists the units that a building houses, by kind, together with all kinds that their factory can make later.
//     Open<GUI_BuildinginfoWindow22>({.buildingKind = eBuildingKind::INN});
#pragma once
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

class GUI_BuildinginfoWindow22 final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    struct PARAM {
        eBuildingKind buildingKind{};
        std::int64_t targetUnitKind = 0;
        bool isOpened = false;  // opens the popup of that unit, too
    };
    struct ItemData {
        ObjID unit;
        std::int64_t owned = 0;
        bool isOpen = false;  // the factory can make it already
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "itemblock";
        BoundGroup<UnitSlot> unitSlot{"unitSlot"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> lblInfoTitle{"lblInfoTitle"};
    Bound<UISheet> sheetUnit{"sheetUnit"};
    Bound<Button> btnSquadEdit{"btnSquadEdit"}, btnProduceUnit{"btnProduceUnit"};
    Bound<Label> lblProduceUnit{"btnProduceUnit/lblProduceUnit"};
    Bound<Label> lblPossesion{"lblPossesion"}, lblPossesionValue{"lblPossesionValue"};  // in squads and waiting
    Bound<Label> lblSquadUnit{"lblSquadUnit"}, lblSquadUnitValue{"lblSquadUnitValue"};
    Bound<Label> lblWaiting{"lblWaiting"}, lblWaitingValue{"lblWaitingValue"};
    Bound<ProgressBar> prgPossesion{"prgPossesion"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    EnumCategory Units() const;
    eBuildingKind Factory() const;
    void ShowAll();
    void OnClickUnit(ItemData& item);
    void OnClickSquads();
    void OnClickProduce();

    PARAM m_param;
};

}  // namespace game
