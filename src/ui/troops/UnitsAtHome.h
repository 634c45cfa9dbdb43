// The player's units of one kind: how many wait at home, how many are in squads, and what one is worth in a fight.
//     const UnitStock stock = StockOf(unit);
//     BoundGroup<UnitPanel> panel{""};  // in a popup about one kind
//     panel->Show(unit);
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

struct UnitStock {
    std::int64_t waiting = 0, inSquads = 0;
    bool isOpen = false;         // the factory can make it at its present level
    std::int64_t openLevel = 0;  // the building level that unlocks it
    std::int64_t All() const { return waiting + inSquads; }
};
UnitStock StockOf(const ObjID& unit);

// Texts about soldiers, vehicles or aircraft. Their keys end alike for each: "…_DETAIL_DESC_10" is the title.
std::string HousingKey(EnumCategory units, std::string_view end);
std::string HousingText(EnumCategory units, std::string_view end);
std::string_view DismissKey(EnumCategory units);

struct UnitPanel {
    struct Figure {
        std::string_view iconKey, nameKey;
        std::string value, change;
        bool operator==(const Figure&) const = default;
    };
    class FigureRow : public UISheetBlock<Figure> {
    public:
        Bound<Sprite> sprIcon{"sprIcon"};
        Bound<Label> lblName{"lblName"}, lblState{"lblState"}, lblAddState{"lblAddState"};

    protected:
        void OnUpdatedBlock(const Figure& figure) override;
    };
    BoundGroup<UnitSlot> unitSlot{"unitSlot"};
    Bound<Label> lblTitle{"lblTitle"}, lblName{"lblName"};
    Bound<UISheet> sheetState{"sheetState"};

    void Show(const ObjID& unit) const;
};

}  // namespace game
