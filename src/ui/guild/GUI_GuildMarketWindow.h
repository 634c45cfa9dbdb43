// The guild market in the player's base: sells goods for guild coins, each once. New goods come with a new day, or for
// coins.
#pragma once
#include "core/time/Time.h"
#include "ui/controls/Controls.h"
#include "ui/guild/OwnGuildWindow.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
namespace proto {
struct GS_BUILDING_GUILD_MARKET_PURCHASE_ACK;
}

class GUI_GuildMarketWindow final : public OwnGuildWindow {
public:
    struct ItemData {
        int index = 0;
        ObjID goods;                            // Value1: how many
        std::int64_t price = 0, fullPrice = 0;  // in guild coins
        std::int64_t discount = 0;              // percent
        bool isBought = false, isAffordable = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Price{"btn_Buy/lbl_Price"}, lbl_FullPrice{"btn_Buy/lbl_FullPrice"};
        Bound<Label> lbl_Discount{"lbl_Discount"};
        Bound<SceneObject> go_Bought{"go_Bought"};
        Bound<UIButtonEx> btn_Buy{"btn_Buy"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetGoods{"sheetGoods"};
    Bound<UIButtonEx> btn_Refresh{"btn_Refresh"};
    Bound<Label> lbl_RefreshCost{"btn_Refresh/lbl_RefreshCost"}, lbl_Time{"lbl_Time"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void PassTime();
    void OnClickBuy(ItemData& item);
    void OnClickRefresh();
    void Refresh();
    void OnBought(const proto::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK& answer);

    DateTime m_asked;  // when a new day's goods were requested
};

}  // namespace game
