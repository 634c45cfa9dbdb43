// The main screen's shortcuts that come and go: shops and events above, wars and guild events in the middle. Each is
// computed from the game's state at every tick.
//
// To add a shortcut, add a value to eDynamicSlotCategory, and a line with its look and what it opens to the table in
// Shortcuts.cpp.
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "events/UIEvents.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheetBlock.h"

namespace game {

struct Shortcut {
    eDynamicSlotCategory kind{};
    std::string title, description, time;  // display texts, not keys
    std::string badge;                     // "3", "N"; empty: none
    std::string icon, effect;              // keys of a sprite and of an effect
    std::string homeScore, awayScore;      // of a server invasion
    bool isInvading = false;               // the invasion is going on now
    ObjID city;                            // the city that was taken or is fought over
    bool isGray = false;                   // the description is grey
    bool isFolded = false;                 // the arrow of the last entry points down
    bool operator==(const Shortcut&) const = default;
};

std::vector<Shortcut> UpperShortcuts();
std::vector<Shortcut> CentreShortcuts();
void OpenShortcut(eDynamicSlotCategory kind);

// If there isn't room for all shortcuts, the last place is an arrow that unfolds the others. The arrow has a mark until
// the player has used it, and whenever a hidden shortcut has a badge.
std::vector<Shortcut> Folded(std::vector<Shortcut> all, int places, bool unfolded, bool seen);

class ShortcutBlock final : public UISheetBlock<Shortcut> {
public:
    enum Button { kInfo = 1 };  // a touch on the info panel
    BoundList<SceneObject> goKinds{"goKind", static_cast<int>(eDynamicSlotCategory::_CENTER_END_)};  // one per kind
    Bound<Sprite> sprIcon{"sprIcon"}, sprArrow{"sprArrow"};
    Bound<Label> lblTitle{"lblTitle"}, lblDescription{"lblDescription"}, lblTime{"lblTime"}, lblCount{"lblCount"};
    Bound<Label> lblHomeScore{"lblHomeScore"}, lblAwayScore{"lblAwayScore"};
    Bound<SceneObject> goInvading{"goInvading"};
    KeptUIEffect effect{"goEffect"};
    Bound<SceneObject> goCloseEffect{"goCloseEffect"};
    Bound<UIButtonEx> btnIcon{"btnIcon"}, btnInfo{"goInfo/btnInfo"};  // for a city: btnIcon shows the panel
    Bound<SceneObject> goInfo{"goInfo"};

    void PlayCloseEffect();  // when the shortcut's popup has closed

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const Shortcut& shown) override;
    void onEnable() override;
    void onDisable() override { effect.Show({}); }

private:
    void OnClickIcon();
    Routine ShowCloseEffect();

    RoutineHandle m_closeEffect;
};

}  // namespace game
