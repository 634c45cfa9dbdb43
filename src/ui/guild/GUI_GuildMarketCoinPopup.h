// Lists what brings guild coins, and how many the player has got from each today.
#pragma once
#include "core/time/Time.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildMarketCoinPopup final : public PopupDisplay {
public:
    struct ItemData {
        std::int64_t kind = 0;  // position in the list
        std::string icon, name;
        std::int64_t count = 0, most = 0;
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Count{"lbl_Count"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetCoins{"sheetCoins"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void PassTime();

    DateTime m_asked;  // when a new day's counts were requested
};

}  // namespace game
