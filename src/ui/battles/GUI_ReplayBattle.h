// Shows who still fights on either side of a battle of many players, with the health of their troops, and who waits to
// join in. Players who have lost all troops turn grey for a moment before they disappear.
#pragma once
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ReplayBattle final : public WindowDisplay {
public:
    struct Fighter {
        std::uint64_t user = 0;  // database id
        TeamSide side{};
        int waiting = 0;  // above 0: the user is the first of so many who wait
        bool isGone = false;
        bool operator==(const Fighter&) const = default;
    };
    class Block final : public UISheetBlock<Fighter> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock";
        struct Slot {
            Bound<Sprite> back{"back"}, face{"face"};
            Bound<CustomPortrait> portrait{"portrait"};
        };
        BoundGroup<Slot> m_SlotEnter{"m_SlotEnter"}, m_SlotWait{"m_SlotWait"};
        Bound<Label> m_LblEnterName{"m_SlotEnter/m_LblEnterName"}, m_LblEnterLevel{"m_SlotEnter/m_LblEnterLevel"};
        Bound<Sprite> m_SprEnterLevelBack{"m_SlotEnter/m_SprEnterLevelBack"};
        Bound<ProgressBar> m_ProgressEnterHP{"m_SlotEnter/m_ProgressEnterHP"};
        Bound<Label> m_LblWaitCount{"m_SlotWait/m_LblWaitCount"};

    protected:
        void OnUpdatedBlock(const Fighter& fighter) override;
    };
    Bound<UISheet> m_SheetAttacker{"m_SheetAttacker"}, m_SheetDefender{"m_SheetDefender"};

protected:
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    Routine Follow(Ref<UISheet> sheet, TeamSide side);
};

}  // namespace game
