// Shows the sums of the player's buffs, in sections of which one is open at a time.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// The sheet mixes two kinds of rows, Section and Buff, and each has a block class of its own to
// draw it. The rows are throwaway copies; m_open is the only state that outlasts a redraw.
class GUI_CommanderAbilityPopup final : public PopupDisplay {
public:
    struct Section {
        std::int64_t kind = 0;
        std::string name;
        bool isOpen = false;
    };
    class BlockMain : public UISheetBlock<Section> {
    public:
        static constexpr const char* OBJECTID = "block_main";
        Bound<Label> m_lblTitle{"m_lblTitle"};
        BoundList<SceneObject> m_goStateIcon{"m_goStateIcon", 2};  // closed, open

    protected:
        void OnUpdatedBlock(const Section& section) override;
    };
    // Both texts are finished when the row is made; BlockSub only copies them to its labels.
    struct Buff {
        std::string name, value;
    };
    class BlockSub : public UISheetBlock<Buff> {
    public:
        static constexpr const char* OBJECTID = "block_sub";
        Bound<Label> m_lblContents{"m_lblContents"}, m_lblValue{"m_lblValue"};

    protected:
        void OnUpdatedBlock(const Buff& buff) override;
    };
    Bound<UISheet> m_sheetBuff{"m_sheetBuff"};

protected:
    void OnBuilt() override;
    // Each opening starts with all sections closed.
    void OnOpened(const Param&) override { m_open = 0; }

private:
    void ShowAll();
    void OnClickSection(const Section& section);
    // The kind of the open section, one of kSections except the last. As it is a single number,
    // two sections can't be open at once.
    std::int64_t m_open = 0;  // 0: none
};

}  // namespace game
