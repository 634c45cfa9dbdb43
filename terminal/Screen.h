// What a player has in front of him, read as he would: the windows with their texts, lists as rows, and what can be
// touched, each thing by the words on it or else by what it is.
//     for (const SeenPart& part : LookAround().parts) …
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace engine {
class SceneObject;
}

namespace game {

class GUIDisplayBase;

enum class Extra { None, Write, TouchScreen, ShowAll, CloseMenu, UpTheList, DownTheList, SeeFromNearby };
struct Thing {
    std::string name;                             // as a person calls it
    std::string ownName;                          // as the code does, for who knows it
    std::function<bool()> touch;                  // false when it can't be reached
    const engine::SceneObject* object = nullptr;  // tells it from its namesakes; may be gone
    Extra extra = Extra::None;                    // what the view does here, without a button of the client
    bool isUnwritten = false;                     // a field that has nothing in it
    // A slider: chooses as many as he types, if he has typed a number, and tells how many are chosen now.
    std::function<std::optional<std::int64_t>(std::optional<std::int64_t>)> slide = {};
    std::string row = {};      // what stood beside it when it got its number
    std::string warning = {};  // why he should touch it twice if he means it
    std::string subject = {};  // what it is about, where something else may take that place by itself
    bool isChosen = false;     // among others, which its name tells, too
};
struct SeenRow {
    std::string text;
    std::vector<Thing> things;
};
struct SeenPart {       // a window, a bar of the main screen, or the world
    std::string about;  // in a word
    std::string title;
    int window = 0;  // larger for one that was opened later; 0 for the main screen
    std::vector<std::string> texts = {};
    std::vector<SeenRow> rows = {};
    std::vector<Thing> things = {};
    std::string subject = {};  // what its pictures outside of lists show: it may become another while he touches it
    std::vector<std::string> grey = {};  // buttons that can't be touched now
    bool IsEmpty() const { return texts.empty() && rows.empty() && things.empty(); }
};
struct Seen {
    std::vector<SeenPart> parts;       // the topmost first
    std::vector<std::string> news;     // notices that go by themselves
    std::vector<std::string> posters;  // those that come again and again
    bool isMainScreen = false;         // nothing lies above it, and whatever it offers can wait
    bool isBlocked = false;            // until an answer has come, or a stage is loaded
    bool isPlaying = false;            // something moves that no touch may disturb
    bool isTyping = false;             // its numbers still rise, or its rewards come one after the other
    bool isFilling = false;            // with rewards, or its bars
};
Seen LookAround();
std::vector<GUIDisplayBase*> OpenWindows();  // the topmost first
// The client writes "Lv.5", "1,200", "50.0%", "$ 4.99" and "1D 21:58:53" in any language.
std::string InOwnWriting(std::string text);
std::string NameOnField(const ObjID& id);  // of what stands on the field map

bool IsFingerDown();  // in the world; another touch would go astray
void GoBack();        // with the phone's own button; a tip is told as news, so it doesn't lie in the way

}  // namespace game
