// What the player gains flies to its counter, which shows it once it has arrived.
//     GUI_ResourceDirector::ReserveResourceDirector(reward, &row.sprIcon->object());  // resources and gems alone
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
    // With the amount in Value1. Without a counter for it nothing flies.
    static void ReserveResourceDirector(const ObjID& gain, const SceneObject* from);  // null: from the middle
    static void FlyToCounter(const ObjID& gain, Vec3 from, bool grows = false);       // from a place of the windows

    struct Flight {
        ObjID content = {};                 // whose picture flies
        std::string_view sprite = {};       // instead of it
        int icons = 3;                      // one after the other
        bool shrinks = false;               // to nothing, not to the size of what it flies to
        std::string_view sfxID = {};        // as each of them lands
        std::function<void()> landed = {};  // the last one has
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
