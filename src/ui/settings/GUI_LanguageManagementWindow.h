// Lets the player choose the language of the game. All open windows change to it at once.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_LanguageManagementWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct ItemData {
        eLANGUAGE_CODE code{};
        // Orders the languages that are not chosen, lowest first; the chosen one precedes them
        // whatever its number.
        std::int64_t sequence = 0;
        std::string name;
        // Fixed when the row is built, so a change of language needs new rows.
        bool isChosen = false;
        // Compares all fields, so a row differs from its older self even if only isChosen or the
        // translated name has changed.
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<UIButtonEx> btnLanguage{"btnLanguage"};
        Bound<Label> lblLanguage{"btnLanguage/lblLanguage"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> m_sheetList{"m_sheetList"};
    Bound<Label> m_lblInfo{"m_lblInfo"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnClick(const ItemData& language);
};

}  // namespace game
