// Explains a feature in a list of pictures with texts.
//     GUI_HelpInfoPopup::Open(CLIENT_HELP_POPUP_INFO::KIND_GUILD_TAX);
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_HelpInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t KIND = 0;
    };
    struct ItemData {
        std::int64_t LV = 0;  // pages are sorted by it
        std::string SpriteKey, SubTitle, Desc;
        int FiexibleHeight = 0,
            FiexibleRootUpValue = 0;  // height of the texts, and the offset that centres them in the row
    };
    struct HelpSubUI {
        Bound<SceneObject> root{"root"};
        Bound<Sprite> sprIcon{"root/sprIcon"}, sprInner{"root/sprInner"}, sprInnerBG{"root/sprInnerBG"};
        Bound<Label> lblSubTitle{"root/lblSubTitle"}, lblDesc{"root/lblDesc"};

        void Set(const ItemData& entry) const;
        // Fills `sheet` with pages of a help. They are measured in this object, which is hidden afterwards.
        void ShowPages(UISheet& sheet, std::int64_t KIND, const std::vector<std::int64_t>& levels) const;

    private:
        void Measure(ItemData& entry) const;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "Sheetblock";
        static int LengthOf(const ItemData& entry) { return entry.FiexibleHeight; }
        HelpSubUI helpSubUI;

    protected:
        void OnUpdatedBlock(const ItemData& entry) override { helpSubUI.Set(entry); }
    };
    Bound<Label> lblTitle{"lblTitle"};
    Bound<UISheet> sheetHelp{"sheetHelp"};
    HelpSubUI HelpSubUICopy;

    static void Open(std::int64_t KIND);  // does nothing if there is no help of that kind

protected:
    void OnBuilt() override;

private:
    void ShowAll();

    PARAM m_param;
};

}  // namespace game
