// Lists the resources that members of the guild have sent to the player, who takes them one shipment at a time.
#pragma once
#include "model/guild/GuildSupportAssetContainer.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildSupplyPopup final : public PopupDisplay {
public:
    struct ItemData {
        Ptr<const GuildSupportAssetObj> supply;
        bool canReceive = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblTitle{"lblTitle"}, lblContents{"lblContents"};
        BoundGroups<ItemSlot> slots{"lstItemSlot", 4};
        Bound<Button> btnReceive{"btnReceive"};
        Bound<SceneObject> btnComplete{"btnComplete"}, goDimmed{"goDimmed"};
        Bound<Label> lblTime{"btnReceive/lblTime"}, lblComplete{"btnComplete/lblComplete"};
        Bound<Label> lblExpiredTime{"lblExpiredTime"};

    protected:
        void OnInitialized() override { NotifyOnClick(btnReceive); }
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Tabs tabs{"btn_Categories", nullptr, 2, "rdo_Categories"};  // sent to the player alone; shared among many
    Bound<UISheet> sheetSupply{"sheetSupply"};
    Bound<Button> btn_Help{"btn_Help"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { tabs.Select(0); }

private:
    void OnTab(int tab);
    void ShowAll();
    void OnClickReceive(ItemData& item);
    void OnReceived(const DATA_BASE_INFO_GUILD_SUPPORT_ASSIGN& received);
};

}  // namespace game
