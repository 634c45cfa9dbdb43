// Rows of the shop window that advertise: a picture from the web and a button that leads to a product or a page.
#pragma once
#include "ui/sheets/UISheet.h"

namespace game {

struct ShopBanner {
    std::int64_t id = 0;  // of UserEventBannerInfo
    bool operator==(const ShopBanner&) const = default;
};

class BannerRow : public UISheetBlock<ShopBanner> {
public:
    static constexpr const char* OBJECTID = "block_Event";
    Bound<TextureWidget> Texture_Image{"Texture_Image"};
    Bound<SceneObject> Group_Loading{"Group_Loading"};
    Bound<Button> Button_Purchase{"Button_Purchase"};
    Bound<Label> Label_Purchase{"Button_Purchase/Label_Purchase"};

protected:
    void OnInitialized() override { NotifyOnClick(Button_Purchase); }
    void OnUpdatedBlock(const ShopBanner& banner) override;
};

// Shows the numbers that the player needs to buy things outside the game.
class PurchaseGuideRow final : public BannerRow {
public:
    static constexpr const char* OBJECTID = "block_PurchaseGuide";
    Bound<Button> Button_CopyUserKey{"Button_CopyUserKey"}, Button_CopyUserID{"Button_CopyUserID"};
    Bound<Label> Label_CopyUserKey{"Button_CopyUserKey/Label_CopyUserKey"};
    Bound<Label> Label_CopyUserID{"Button_CopyUserID/Label_CopyUserID"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ShopBanner& banner) override;
};

}  // namespace game
