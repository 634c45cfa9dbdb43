// Lists the player's hot times: why each runs, how long it still lasts, and below it what it changes.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BurningTimePopup final : public PopupDisplay {
public:
    struct ItemData {
        enum class Kind { Title, Buff, Blank };
        int place = 0;
        Kind kind{};
        std::string text, value;  // value: for a title, the time left
        std::string_view spriteKey;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<SceneObject> TitleBlock{"TitleBlock"}, sheetblock_Buff{"sheetblock_Buff"};
        Bound<Label> m_lblHotTimeContext{"TitleBlock/m_lblHotTimeContext"};
        Bound<Label> m_lblRemainedTime{"TitleBlock/m_lblRemainedTime"};
        Bound<Sprite> m_sprBuffIcon{"sheetblock_Buff/m_sprBuffIcon"};
        Bound<Label> m_lblBuffContext{"sheetblock_Buff/m_lblBuffContext"};
        Bound<Label> m_lblBuffValue{"sheetblock_Buff/m_lblBuffValue"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> m_lblTitle{"m_lblTitle"};
    Bound<UISheet> m_Sheet{"m_Sheet"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowHotTimes();
};

}  // namespace game
