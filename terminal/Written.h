// What is written and drawn in one place, such as a window, a row or a button, in the order in which it is read.
//     Written own;
//     own.Add("5", label, "Level");
//     own.Joined(" | ")  // "Level 5"
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "terminal/Draft.h"

namespace game {

class FlipClock;

struct Written {
    struct Text {
        std::string plain;    // as it stands there: "5"
        std::string counted;  // with what it counts: "Level 5"
        std::vector<const engine::SceneObject*> from = {};
    };
    std::vector<Text> texts;
    std::string pictures;
    bool hasLook = false, hasWords = false;                     // of its own, not only names for its numbers
    bool isTaken = false, isChosen = false, isNew = false;      // marked so
    std::optional<bool> isTicked;                               // where there is a place for a tick
    int stars = 0;                                              // of a hero
    std::string caption;                                        // what the last one with letters is about
    bool endsWithFace = false;                                  // its pictures do
    std::size_t card = 0;                                       // where the texts of a hero's begin
    std::vector<std::pair<std::size_t, std::string>> heroes;    // on such cards, before which text
    std::vector<std::pair<std::string, std::string>> contents;  // names, and what else is written on their tiles

    void Add(const std::string& text, const engine::Label& label, std::optional<std::string_view> known);
    void Add(const std::string& text);
    void Add(const FlipClock& clock);
    void AddPicture(const std::string& name, bool isFace);
    void AddContent(const std::string& name, Written tile);  // what a tile shows; beside it there is often its name
    void TellStars();
    void TellContents();  // where no text has named them

    std::vector<Draft::Text> OfWindow();                   // each number with what it counts
    std::vector<Draft::Text> OfRow() const;                // numbers among words are clear
    std::string Joined(std::string_view separator) const;  // on a button, say
};

}  // namespace game
