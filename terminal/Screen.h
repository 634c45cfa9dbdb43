// Reads the screen as a player would: the windows with their texts, lists as rows, and the things that can be touched,
// each called by the words on it or else by what it is.
//     for (const SeenPart& part : LookAround().parts) std::cout << part.title << std::endl;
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
    std::string name;                             // as the player reads it
    std::string ownName;                          // as the code calls it; developers can type that, too
    std::function<bool()> touch;                  // false when it can't be reached
    const engine::SceneObject* object = nullptr;  // tells it from its namesakes; may be gone
    Extra extra = Extra::None;                    // set where the client has no button for it
    bool isUnwritten = false;                     // a field that is still empty
    // Only for a slider: moves it to the number, if there is one, and returns how many are chosen now.
    std::function<std::optional<std::int64_t>(std::optional<std::int64_t>)> slide = {};
    std::string row = {};                    // the text beside it when it got its number
    std::string warning = {};                // told at the first touch; only the second one counts
    std::string subject = {};                // what it is about, if something else may take its place by itself
    std::optional<std::int64_t> price = {};  // only where none can be read from its name
    bool isChosen = false;                   // the chosen one of several; its name says so, too
};
struct SeenRow {
    std::string text;
    std::vector<Thing> things;
};
struct SeenPart {       // a window, a bar of the main screen, or the world
    std::string about;  // one word for it, such as "window" or "orders"
    std::string title;
    int window = 0;  // larger for one that was opened later; 0 for the main screen
    std::vector<std::string> texts = {};
    std::vector<SeenRow> rows = {};
    std::vector<Thing> things = {};
    std::string subject = {};            // what the pictures outside of lists show: it may change before a touch
    std::vector<std::string> grey = {};  // buttons that can't be touched now
    bool IsEmpty() const { return texts.empty() && rows.empty() && things.empty(); }
};
struct Seen {
    std::vector<SeenPart> parts;       // the topmost first
    std::vector<std::string> news;     // notices that disappear by themselves
    std::vector<std::string> posters;  // notices that come again and again
    bool isMainScreen = false;         // with no window above it; nothing there has to be answered
    bool isBlocked = false;            // until the server has answered, or a stage is loaded
    bool isPlaying = false;            // something moves, and touches have to wait
    bool isTyping = false;             // numbers still rise, or rewards come one after the other
    bool isFilling = false;            // rewards still appear, or bars still rise
};
Seen LookAround();
std::vector<GUIDisplayBase*> OpenWindows();  // the topmost first
// Puts numbers, prices and times into the player's own notation. The client writes "Lv.5", "1,200", "50.0%", "$ 4.99"
// and "1D 21:58:53" in any language.
std::string InOwnWriting(std::string text);
std::string NameOnField(const ObjID& id);  // id: an object on the field map

bool IsFingerDown();  // a touch of the base, of the map or of the machine gun isn't over: another would go astray
void KeepFingerDown(double seconds);
void GoBack();  // presses the phone's back key; an open tip, which was told as news, closes first

}  // namespace game
