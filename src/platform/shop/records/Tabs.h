// The tabs of the shop window.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

struct UIFormType {  // how the shop lays a tab's contents out
    enum : int { PACKAGE_SHOP, HERO_SHOP, COIN_SHOP, EVENT_BANNER, PURCHASE_GUIDE_BANNER, LEVELUP_SHOP };
};
struct ShopTabInfoEx {
    int TAB_KIND = 0;
    std::string GROUP_CODE;
    int PRODUCT_TYPE = 0, FORM_TYPE = 0;
    std::string PICTOGRAM_ICON;
    int SHOW_RECOMMEND_TEXT = 0;
    std::string TabName, RecommendText;
    int OrderNum = 0;
    std::vector<int> _groups;              // read from GROUP_CODE by Build
    std::vector<std::string> _pictograms;  // read from PICTOGRAM_ICON by Build
    void Build();
    JSON_RECORD(TAB_KIND, GROUP_CODE, PRODUCT_TYPE, FORM_TYPE, PICTOGRAM_ICON, SHOW_RECOMMEND_TEXT, TabName,
                RecommendText, OrderNum)
};

}  // namespace game
