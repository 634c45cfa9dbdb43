// What has been read of a window and of its rows, for those who add to it (windows/). Each text knows the label that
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
        std::vector<const engine::SceneObject*> from = {};  // labels, mostly one; none: we say it
    };
    std::vector<Text> texts;
    std::vector<Thing> things;

    std::string* Of(const engine::Label& label);        // null: it says nothing here
    Thing* Of(const engine::Component& button);         // null: it can't be touched
    std::string* OfLabel(std::string_view name);        // where the window keeps that to itself
    void Hide(const engine::Component& control);        // its text, or the thing that it is
    void HideWithin(const engine::SceneObject& place);  // all things there
    void Tell(std::string words);                       // after all else; nothing if it is empty
    void TellFirst(std::string words);
    void TellOnly(std::string words);        // in place of all texts
    void BeginWith(std::string_view words);  // before the first text
};
struct RowDraft : Draft {
    bool isTaken = false;                          // as a reward
    bool isChosen = false;                         // among others
    bool isNew = false;                            // without a word
    bool onlyTells = false;                        // though every row can be touched
    const engine::SceneObject* heading = nullptr;  // stands over this list

    std::string Joined() const;
    void PutFirst(const engine::Label& name);
};
struct PartDraft : Draft {
    std::string title;
    int window = 0;
    std::vector<RowDraft> rows;
    std::string subject;
    std::vector<Thing> grey;                                      // buttons that can't be touched now
    std::vector<std::string> news;                                // which go by themselves
    bool isPlaying = false, isTyping = false, isFilling = false;  // as in `Seen`

    std::string* HeadingOf(const UISheet& list);     // null: it has none
    Thing* GreyOf(const engine::Component& button);  // null: it isn't grey
    void TellAsGrey(const engine::Component& button);
    void InsertRow(std::ptrdiff_t at, std::string words);
    SeenPart Finished() &&;
};

}  // namespace game
