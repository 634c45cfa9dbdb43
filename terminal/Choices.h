// The things that the player can touch, each with a number. A thing keeps its number as long as its window is open,
// even while a list has moved it out of view. A thing that is gone leaves a gap, so that its number touches nothing
// else when it is typed once more. The windows below are remembered, too, since the player may name something that
// another window has covered by now.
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
    void Read(const Seen& seen);                     // things without a number get one
    std::string Numbered(const Thing& thing) const;  // a thing just read, as in "[3] Back"
    std::size_t PlaceOf(const Thing& thing) const;   // in the order in which the things came
    bool IsEmpty() const;

    void Renumber(const Seen& seen);  // after the player has typed: new windows begin at 1, and old gaps are filled
    void Keep(const Seen& seen);      // remembers what was read, in case another window opens
    double RenumberedAt() const { return m_renumberedAt; }
    int Window() const { return m_place.window; }  // in front when the player last typed

    const Thing* Find(std::string_view words, const Seen& seen) const;  // by its number or its name
    bool LeafTo(std::string_view words, Seen& seen) const;       // moves lists until it is in view; false: none has it
    const Thing* FindRead(std::string_view words) const;         // by name, among what was read; it may be gone
    const Thing* AsRead(const Thing& thing) const;               // null: the player hasn't read it here
    bool LiesBelow(const Thing& thing, const Seen& seen) const;  // a touch would only close the windows above it
    struct Left {
        const Thing* thing = nullptr;  // null: there was none
        int window = 0;
    };
    Left FindLeft(std::string_view words, int window) const;  // in this window or below, the topmost first
    std::string Ask(std::string_view words) const;  // asks which of few similar things is meant; empty: there are none

private:
    struct Choice {
        std::size_t number = 0;
        Thing thing;                       // as the player last read it
        std::array<std::string, 3> marks;  // by which it is known again
        const Thing* inView = nullptr;     // only compared; null: it is gone
        int pagesAgo = 0;                  // since the player last read it
    };
    static std::array<std::string, 3> MarksOf(const Thing& thing, const Seen& seen);
    // Finds the thing of each choice again, and replaces it by null in `things`.
    std::vector<const Thing*> Recognize(std::vector<const Thing*>& things, const Seen& seen) const;
    const Thing* FindNumber(std::size_t number, const Seen& seen) const;
    static std::vector<const Thing*> InView(const std::vector<Choice>& choices);

    std::vector<Choice> m_choices;  // in the order in which they came
    double m_renumberedAt = 0;
    struct Place {
        int window = 0;
        std::string title;  // of the window, or the name of the main screen
        std::vector<Choice> choices = {};
    };
    static Place PlaceIn(const Seen& seen);
    static bool IsSamePlace(const Place& one, const Place& other);
    Place m_place;                  // where the player was when he last typed, without its choices
    std::map<int, Place> m_places;  // by window: the main screen, and those above it
};

}  // namespace game
