// Lets what the player gains fly to its counter, which shows the gain once it has arrived.
//     GUI_ResourceDirector::ReserveResourceDirector(reward, &row.sprIcon->object());  // resources and gems only
// From a place in the world: Gains::FlyToCounter (world/Gains.h). To an icon of a window:
//     GUI_ResourceDirector::Fly(icon, *target, {.content = points, .landed = …});
#pragma once
#include <functional>

#include "ui/main/FlyingIcon.h"
#include "ui/main/HeldBack.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ResourceDirector final : public WindowDisplay {
public:
    // `gain` has its amount in Value1. Nothing flies if no counter shows it.
    static void ReserveResourceDirector(const ObjID& gain, const SceneObject* from);  // null: from the middle
    static void FlyToCounter(const ObjID& gain, Vec3 from, bool grows = false);       // from a position in the UI

    struct Flight {
        ObjID content = {};                 // its picture flies
        std::string_view sprite = {};       // shown instead of the content's picture
        int icons = 3;                      // one after the other
        bool shrinks = false;               // to nothing, instead of to the target's size
        std::string_view sfxID = {};        // played when each icon lands
        std::function<void()> landed = {};  // called when the last icon has landed
    };
    static void Fly(const SceneObject& from, const Widget& to, Flight flight);

    Bound<SceneObject> Root_Resource{"Root_Resource"};

protected:
    void OnClosed(bool forced) override;

private:
    void Start(Vec3 from, const Widget& to, bool grows, const Flight& flight);
    Routine FlyAll(FlyingIcon::Path path, Flight flight);
    Routine FlyOne(FlyingIcon::Path path, Flight flight, bool isLast);
    int m_flying = 0;
};

}  // namespace game
