// Two buttons for a search of the field map, of which one is shown: the first costs a search point, the second gold
// once the player has no points left.
//     SearchButtons search{"btn_Search", "btn_SearchCash", "btn_SearchCash/lbl_Price"};
//     search.Bind(*this, [this] { Search(); }, [this] { return Param(m_param); });  // and the way back from the shop
//     search.Show();
#pragma once
#include "core/Enums.h"
#include "ui/controls/Controls.h"

namespace game {

class SearchButtons : WindowPart {
public:
    static constexpr EnumResourcePoint kPoint = EnumResourcePoint::CommanderSearchPoint;

    SearchButtons(const char* withPoint, const char* withGold, const char* price)
        : withPoint(withPoint), withGold(withGold), price(price) {}
    void Bind(
        GUIDisplay& window, std::function<void()> search, std::function<Param()> wayBack = [] { return Param(); });
    void Show(bool isFree = false) const;  // isFree: the search costs neither a point nor gold

    Bound<UIButtonEx> withPoint, withGold;
    Bound<Label> price;
};

}  // namespace game
