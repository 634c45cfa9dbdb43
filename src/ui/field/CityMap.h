// A small map of all cities, one of which is selected. Markers have the numbers that the cities' table rows name.
//     CityMap map;
//     map.Bind(*this, [this](int place) { … });  // in OnBuilt, if a touch should select a city
//     map.Choose(*row);
#pragma once
#include "ui/controls/Controls.h"
#include "ui/controls/KeptUIEffect.h"

namespace game {
struct IQDTCity;

class CityMap : WindowPart {
public:
    static constexpr int kPlaces = 40;
    void Bind(GUIDisplay& window, const std::function<void(int place)>& touched);
    void Choose(const IQDTCity& city);

    BoundList<UIButtonEx> btnCitys{"btnCitys", kPlaces};
    Bound<SceneObject> goSelectCity{"goSelectCity"};
    Bound<Sprite> sprSelectCity{"goSelectCity/sprSelectCity"};
    KeptUIEffect pointer{"goSelectCity"};
};

}  // namespace game
