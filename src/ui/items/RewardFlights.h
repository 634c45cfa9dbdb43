// Lets rewards pop up in rows of tiles and fly away, page after page. Used by GUI_RewardItemDirector and
// GUI_HUDBattleRewardDirector.
#pragma once
#include <deque>
#include <functional>

#include "core/ObjID.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/GUIDisplay.h"

namespace game {

struct RewardFlight {
    float startInterval = 0;             // seconds before the first one shows
    bool immediately = false;            // together with rewards that still fly; false: after them
    bool oneByOne = true;                // false: all leave together
    std::function<void()> onShown = {};  // if set, rewards stay, and the caller closes the window
};

class RewardFlights {
public:
    static constexpr int kColumns = 5, kRows = 3;

    explicit RewardFlights(const char* root) : m_root(root) {}
    void Play(GUIDisplay& display, const std::vector<ObjID>& rewards, const RewardFlight& flight);
    void Clear();  // when the display closes

    // Where and when a reward appears and leaves on a page of `count` rewards, in seconds from the page's start.
    struct Place {
        Vec3 position;
        float shown, leaves;
    };
    static Place PlaceOf(int index, int count, bool oneByOne);

private:
    struct Page {
        std::vector<ObjID> rewards;
        RewardFlight flight;
    };
    void StartNext();  // does nothing while rewards still fly
    void Start(const Page& page, float delay);
    Routine Fly(ObjID reward, Place place, RewardFlight flight);
    GUI_ItemSlotWrapper& TakeTile();

    Bound<SceneObject> m_root;
    Ref<GUIDisplay> m_display;
    std::deque<Page> m_waiting;
    std::vector<Ref<GUI_ItemSlotWrapper>> m_free;  // tiles for the next rewards
    int m_flying = 0;
};

}  // namespace game
