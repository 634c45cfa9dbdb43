// Collects what is written and drawn in one place, such as a window, a row or a button, in reading order.
//     Written own;
//     own.Add("5", label, "Level");
//     own.Joined(" | ");  // "Level 5"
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
    bool hasLook = false, hasWords = false;                 // hasWords: not only names for its numbers
    bool isTaken = false, isChosen = false, isNew = false;  // marked as such
    std::optional<bool> isTicked;                           // none: there is no place for a tick
    int stars = 0;                                          // a hero's grade
    std::string caption;        // what the last text with letters is about: its number may follow
    bool endsWithFace = false;  // the last picture is a face
    std::size_t card = 0;       // where the texts of the current hero's card begin
    std::vector<std::pair<std::size_t, std::string>> heroes;    // heroes on cards, before the text with this index
    std::vector<std::pair<std::string, std::string>> contents;  // what tiles show, and what else is written on them

    void Add(const std::string& text, const engine::Label& label, std::optional<std::string_view> known);
    void Add(const std::string& text);
    void Add(const FlipClock& clock);
    void AddPicture(const std::string& name, bool isFace);
    void AddContent(const std::string& name, Written tile);  // its name often stands beside the tile, too
    void TellStars();
    void TellContents();  // adds those that no text has named

    std::vector<Draft::Text> OfWindow();                   // with what each number counts
    std::vector<Draft::Text> OfRow() const;                // numbers beside words stay bare
    std::string Joined(std::string_view separator) const;  // on a button, say
};

}  // namespace game
