// The shortcuts of the main screen that come and go: shops and events above, wars and guild events in the middle. Each
// is a function of the game's state, asked at every tick; the lists show only the difference.
//
// One more: a value of eDynamicSlotCategory, a look and what opens, as a line of the table in Shortcuts.cpp.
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
    std::string title, description, time;  // ready to read
    std::string badge;                     // "3", "N"; empty: none
    std::string icon, effect;              // keys
    std::string homeScore, awayScore;      // of an invasion
    bool isInvading = false;               // it goes on now
    ObjID city;                            // that was taken, or is fought over
    bool isGray = false;                   // its description
    bool isFolded = false;                 // the arrow of the last entry points down
    bool operator==(const Shortcut&) const = default;
};

std::vector<Shortcut> UpperShortcuts();
std::vector<Shortcut> CentreShortcuts();
void OpenShortcut(eDynamicSlotCategory kind);

// When there is no room for all, the last place is an arrow that unfolds the others. It has a mark until the player has
// used it, and whenever one that it hides has a badge.
std::vector<Shortcut> Folded(std::vector<Shortcut> all, int places, bool unfolded, bool seen);

class ShortcutBlock final : public UISheetBlock<Shortcut> {
public:
    enum Button { kInfo = 1 };  // a touch on the info panel
    BoundList<SceneObject> goKinds{"goKind", static_cast<int>(eDynamicSlotCategory::_CENTER_END_)};  // what each draws
    Bound<Sprite> sprIcon{"sprIcon"}, sprArrow{"sprArrow"};
    Bound<Label> lblTitle{"lblTitle"}, lblDescription{"lblDescription"}, lblTime{"lblTime"}, lblCount{"lblCount"};
    Bound<Label> lblHomeScore{"lblHomeScore"}, lblAwayScore{"lblAwayScore"};
    Bound<SceneObject> goInvading{"goInvading"};
    KeptUIEffect effect{"goEffect"};
    Bound<SceneObject> goCloseEffect{"goCloseEffect"};
    Bound<UIButtonEx> btnIcon{"btnIcon"}, btnInfo{"goInfo/btnInfo"};  // of a city: the first shows the panel
    Bound<SceneObject> goInfo{"goInfo"};

    void PlayCloseEffect();  // its popup has closed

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
