// Lists the players who are blocked in the chat, and unblocks those that are chosen.
#pragma once
#include <set>

#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_UnblockPopup final : public PopupDisplay {
public:
    // A copy of what a row shows. Equality covers isChosen too, so a row differs from its former
    // self when only its mark has changed.
    struct ItemData {
        std::uint64_t userID = 0;
        std::string guildNick, name;
        std::uint64_t portrait = 0;
        int rank = 0;
        bool isChosen = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        BoundGroup<PlayerTag> player{""};
        Bound<SceneObject> goSelected{"goSelected"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_BlockedUser{"sheet_BlockedUser"};
    Bound<UIButtonEx> btn_UnBlock{"btn_UnBlock"};

protected:
    void OnBuilt() override;
    // Marks don't outlast an opening of the popup.
    void OnOpened(const Param&) override { m_chosen.clear(); }

private:
    void ShowAll();
    void OnClickPlayer(const ItemData& player);
    void OnClickUnBlock();
    // The user IDs that are marked. Keyed by ID and not by row, so that the marks survive when
    // ShowAll replaces the rows.
    std::set<std::uint64_t> m_chosen;
};

}  // namespace game
