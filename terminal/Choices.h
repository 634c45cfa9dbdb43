// What the player can touch: each thing has a number, which keeps its meaning until he has typed. Where he has been
// before is remembered, since he may call what lies below a window by now.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "terminal/Screen.h"

namespace game {

class Choices {
public:
    std::string Numbered(const Thing& thing);       // "[3] Back"; gives it a number if it has none
    std::size_t PlaceOf(const Thing& thing) const;  // among those with a number; behind them where it has none
    std::size_t Count() const { return m_read.size(); }

    void Renumber(const Seen& seen, bool goesOn);  // he has typed; where he only reads on, old numbers stay
    void Keep(const Seen& seen);                   // what he has read, in case that another window opens
    double RenumberedAt() const { return m_renumberedAt; }
    int Window() const { return m_window; }  // in front of him then

    const Thing* Find(std::string_view words, const Seen& seen) const;  // by its number, or by what it is called
    bool LeafTo(std::string_view words, Seen& seen) const;  // to a part of a list that isn't in view, if it is there
    const Thing* FindRead(std::string_view words) const;    // by name, though it may be gone
    const Thing* AsRead(const Thing& thing) const;          // null: it has no number
    bool LiesBelow(const Thing& thing, const Seen& seen) const;  // a touch would only close what came above it
    struct Left {
        const Thing* thing = nullptr;  // null: there was none
        int window = 0;
    };
    Left FindLeft(std::string_view words, int window) const;  // in this one or below, the topmost first
    std::string Ask(std::string_view words) const;            // which of few namesakes he means; empty: there are none

private:
    const Thing* FindNumber(std::size_t number, const Seen& seen) const;

    std::vector<Thing> m_read, m_readBefore;  // by number; and in the same window, before his last touch there
    double m_renumberedAt = 0;
    int m_window = 0;
    struct Place {
        std::string title;  // of the window
        std::vector<Thing> things;
    };
    std::map<int, Place> m_places;  // by the window in front: the main screen, and what lay above it
};

}  // namespace game
