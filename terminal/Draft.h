// What was read of a window and its rows, for the functions in windows/ that add to it. Each text knows the label that
// shows it, and each thing its button:
//     if (std::string* const level = part.Of(*window.lblLevel)) *level += " " + Said("(the highest level of all)");
//     part.Hide(*window.btnClose);
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "terminal/Screen.h"

namespace engine {
class Component;
class Label;
}  // namespace engine

namespace game {

class UISheet;

struct Draft {  // of a window or a row
    struct Text {
        std::string words;
        std::vector<const engine::SceneObject*> from = {};  // labels that show it, mostly one; empty: it was added
    };
    std::vector<Text> texts;
    std::vector<Thing> things;

    std::string* Of(const engine::Label& label);        // null: the label has no text here
    Thing* Of(const engine::Component& button);         // null: it can't be touched
    std::string* OfLabel(std::string_view name);        // for labels that are private to their window
    void Hide(const engine::Component& control);        // removes a label's text, or a button's thing
    void HideWithin(const engine::SceneObject& place);  // removes all things there
    void Tell(std::string words);                       // adds a text at the end, unless it is empty
    void TellFirst(std::string words);
    void TellOnly(std::string words);        // replaces all texts
    void BeginWith(std::string_view words);  // goes before the first text
};
struct RowDraft : Draft {
    bool isTaken = false;                          // a reward that was taken
    bool isChosen = false;                         // among others
    bool isNew = false;                            // by a mark, without a text
    bool onlyTells = false;                        // a touch would do nothing, though rows can be touched
    const engine::SceneObject* heading = nullptr;  // the list below, if this row is its heading

    std::string Joined() const;
    void PutFirst(const engine::Label& name);
};
struct PartDraft : Draft {
    std::string title;
    int window = 0;
    std::vector<RowDraft> rows;
    std::string subject;
    std::vector<Thing> grey;                                      // buttons that can't be touched now
    std::vector<std::string> news;                                // texts that go by themselves
    bool isPlaying = false, isTyping = false, isFilling = false;  // as in `Seen`

    std::string* HeadingOf(const UISheet& list);     // null: it has none
    Thing* GreyOf(const engine::Component& button);  // null: it isn't grey
    void TellAsGrey(const engine::Component& button);
    void InsertRow(std::ptrdiff_t at, std::string words);
    SeenPart Finished() &&;
};

}  // namespace game
