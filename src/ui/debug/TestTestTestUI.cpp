#include "ui/debug/TestTestTestUI.h"

#include "core/math/Random.h"
#include "engine/Named.h"

namespace game {

void TestTestTestUI::OnBuilt() {
    BindSheetEvent(m_sheetMainItems, eSheetEvent::ItemClicked, &TestTestTestUI::OnClickItem);
    BindControlEvent(btnClose, [this] { Close(); });
}
void TestTestTestUI::OnOpened(const Param&) {
    m_sheetMainItems->ClearAllItems();
    for (int i = 0; i < 100; ++i) {
        RandomBelow(2) == 0 ? m_sheetMainItems->AddItem<Block1>() : m_sheetMainItems->AddItem<Block2>();
    }
}
void TestTestTestUI::OnClickItem(ItemData& item) {
    constexpr int kLong = 300;
    item.expanded = !item.expanded;
    const int index = m_sheetMainItems->GetIndexOf(item);
    m_sheetMainItems->SetItemFlexableLengthAt(index, item.expanded ? kLong : 0);
    m_sheetMainItems->SetViewPositionToItemAt(index, EnumScrollMode::Animated, EnumScrollPlace::Inside);
}

static const Named<TestTestTestUI> s_named;

}  // namespace game
