// Lets rewards pop up in rows of tiles and fly away, page after page. GUI_RewardItemDirector and
// GUI_HUDBattleRewardDirector have one.
#pragma once
#include <deque>
#include <functional>

#include "core/ObjID.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/GUIDisplay.h"

namespace game {

struct RewardFlight {
    float startInterval = 0;             // seconds before the first one shows
    bool immediately = false;            // beside what still flies; else after it
    bool oneByOne = true;                // else all leave together
    std::function<void()> onShown = {};  // then they stay, and whoever asked closes the window
};

class RewardFlights {
public:
    static constexpr int kColumns = 5, kRows = 3;

    explicit RewardFlights(const char* root) : m_root(root) {}
    void Play(GUIDisplay& display, const std::vector<ObjID>& rewards, const RewardFlight& flight);
    void Clear();  // at its display's end

    // When and where a reward of a page of `count` shows, in seconds from the page's start.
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
    void StartNext();  // once nothing flies any more
    void Start(const Page& page, float delay);
    Routine Fly(ObjID reward, Place place, RewardFlight flight);
    GUI_ItemSlotWrapper& TakeTile();

    Bound<SceneObject> m_root;
    Ref<GUIDisplay> m_display;
    std::deque<Page> m_waiting;
    std::vector<Ref<GUI_ItemSlotWrapper>> m_free;  // tiles are used again
    int m_flying = 0;
};

}  // namespace game
