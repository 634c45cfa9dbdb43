// What the records make of their own texts.
#include "core/text/Text.h"
#include "platform/shop/records/Offers.h"
#include "platform/shop/records/Tabs.h"

namespace game {

void ShopTabInfoEx::Build() {
    _groups = ParseKinds(GROUP_CODE, ',');
    _pictograms.clear();
    if (PICTOGRAM_ICON.empty()) return;
    for (const std::string_view name : Split(PICTOGRAM_ICON, ',')) _pictograms.emplace_back(name);
}

void ProductGuideInfoEx::Build() {
    listProductKind.clear();
    for (const int kind : ParseKinds(ProductKinds, ',')) listProductKind.push_back(kind);
    listNotiText.clear();
    for (const std::string_view text : Split(NotiText, ';'))
        if (!text.empty()) listNotiText.emplace_back(text);
}

}  // namespace game
