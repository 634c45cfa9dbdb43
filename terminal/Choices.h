// What the player can touch: each thing has a number, and keeps it as long as its window stays, also while it is out of
// view in a list. What is gone leaves a gap: who types its number once more touches nothing else. Where he has been
// before is remembered, since he may call what lies below a window by now.
#pragma once
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "terminal/Screen.h"

namespace game {

class Choices {
public:
    void Read(const Seen& seen);                     // what has no number yet gets one
    std::string Numbered(const Thing& thing) const;  // of those just read: "[3] Back"
    std::size_t PlaceOf(const Thing& thing) const;   // in the order in which they came
    bool IsEmpty() const;

    void Renumber(const Seen& seen);  // he has typed: another window has numbers of its own, and old gaps are filled
    void Keep(const Seen& seen);      // what he has read, in case that another window opens
    double RenumberedAt() const { return m_renumberedAt; }
    int Window() const { return m_place.window; }  // in front of him then

    const Thing* Find(std::string_view words, const Seen& seen) const;  // by its number, or by what it is called
    bool LeafTo(std::string_view words, Seen& seen) const;  // to a part of a list that isn't in view, if it is there
    const Thing* FindRead(std::string_view words) const;    // by name, though it may be gone
    const Thing* AsRead(const Thing& thing) const;          // null: it isn't in front of him
    bool LiesBelow(const Thing& thing, const Seen& seen) const;  // a touch would only close what came above it
    struct Left {
        const Thing* thing = nullptr;  // null: there was none
        int window = 0;
    };
    Left FindLeft(std::string_view words, int window) const;  // in this one or below, the topmost first
    std::string Ask(std::string_view words) const;            // which of few namesakes he means; empty: there are none

private:
    struct Choice {
        std::size_t number = 0;
        Thing thing;                       // as he has read it last
        std::array<std::string, 3> marks;  // by which it is known again
        const Thing* inView = nullptr;     // only compared; null: it is gone
        int pagesAgo = 0;                  // since he has read it
    };
    static std::array<std::string, 3> MarksOf(const Thing& thing, const Seen& seen);
    std::vector<const Thing*> Recognize(std::vector<const Thing*>& things,
                                        const Seen& seen) const;  // each choice, and leaves the others
    const Thing* FindNumber(std::size_t number, const Seen& seen) const;
    static std::vector<const Thing*> InView(const std::vector<Choice>& choices);

    std::vector<Choice> m_choices;  // in the order in which they came
    double m_renumberedAt = 0;
    struct Place {
        int window = 0;
        std::string title;  // of the window, or which main screen it is
        std::vector<Choice> choices = {};
    };
    static Place PlaceIn(const Seen& seen);
    static bool IsSamePlace(const Place& one, const Place& other);
    Place m_place;                  // where he was when he last typed, without its choices
    std::map<int, Place> m_places;  // by the window in front: the main screen, and what lay above it
};

}  // namespace game
