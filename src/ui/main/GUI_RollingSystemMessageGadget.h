// Lets the server's notices run across the screen from right to left, one after the other in turn.
#pragma once
#include <deque>

#include "ui/system/WindowDisplay.h"

namespace game {

struct SystemNoticeObj;

class GUI_RollingSystemMessageGadget final : public WindowDisplay {
public:
    Bound<Label> m_contentText{"m_contentText"};
    Bound<Sprite> m_backGround{"m_backGround"};

    static void Init();  // starts all notices again; call it when they have changed

protected:
    void OnOpened(const Param& param) override;

private:
    Routine TakeTurns();
    Routine Roll(std::string text, float speed);
    void ShowText(bool shown);
    static Ptr<const SystemNoticeObj> TakeNext();  // null: no notice is due

    struct Turn {
        std::uint64_t noticeID = 0;
        std::int64_t lastSeen = 0;  // seconds since 1970
    };
    static inline std::deque<Turn> s_turns;  // kept while the gadget is closed
};

}  // namespace game
