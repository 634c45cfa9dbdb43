// A dot for each page of a list, the current one lit:
//     sheetPages->SetItems<PageIndicator::Block>(PageIndicator::Pages(count, current));
#pragma once
#include "ui/sheets/UISheet.h"

namespace game::PageIndicator {

struct ItemData {
    bool IsOn = false;
};
class Block : public UISheetBlock<ItemData> {
public:
    static constexpr const char* OBJECTID = "PageIndicator";
    Bound<SceneObject> mSpr_On{"mSpr_On"};

protected:
    void OnUpdatedBlock(const ItemData& page) override { mSpr_On->setActive(page.IsOn); }
};

inline std::vector<ItemData> Pages(int count, int current) {
    std::vector<ItemData> pages(static_cast<std::size_t>(count));
    if (current >= 0 && current < count) pages[static_cast<std::size_t>(current)].IsOn = true;
    return pages;
}

}  // namespace game::PageIndicator
