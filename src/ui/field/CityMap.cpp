/*
 * Shows markers for the cities on the field and puts a frame with a portrait around the chosen
 * one. Bind links touches to place numbers, and Choose redraws all markers for a city's table row.
 */
#include "ui/field/CityMap.h"

#include <set>

#include "data/rows/IQDT.h"
#include "data/shown/LocalizedSprite.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"

namespace game {

void CityMap::Bind(GUIDisplay& window, const std::function<void(int place)>& touched) {
    for (int place = 0; place < kPlaces; ++place) {
        // The callback is copied into each listener, so it may outlive the argument of Bind.
        Listen(window, btnCitys[static_cast<std::size_t>(place)], [touched, place] { touched(place); });
    }
}
void CityMap::Choose(const IQDTCity& city) {
    constexpr int kAtTheEdge = 7;  // the place where the frame points to the side
    std::set<int> taken;
    for (const auto& each : Field::FieldObjectContainer().Cities()) {
        const auto* const row = Util::CityRowOf(each->MyObjID);
        if (row) taken.insert(row->GetPosIndex());
    }
    for (int place = 0; place < kPlaces; ++place) {
        UIButtonEx* const marker = btnCitys[static_cast<std::size_t>(place)];
        const bool isChosen = place == city.GetPosIndex();
        // The chosen city gets a marker even if the field has no object for it.
        marker->object().setActive(isChosen || taken.contains(place));
        Util::ButtonSpriteTo(marker,
                             isChosen ? "SPR_CITY_INFOMATION_ICON_ACTIVE" : "SPR_CITY_INFOMATION_ICON_INACTIVE");
        if (isChosen) goSelectCity->localPosition = marker->object().localPosition;
    }
    // A place from 40 on has no marker to give the frame a position, so the frame is hidden.
    goSelectCity->setActive(city.GetPosIndex() < kPlaces);
    const float turn = city.GetPosIndex() == kAtTheEdge ? 90 : 0;
    goSelectCity->localRotation = engine::fromEuler({0, 0, -turn});
    // The portrait lies inside the frame. The opposite turn cancels the frame's, so at place 7 the
    // frame turns by -90 degrees and the portrait stays upright.
    sprSelectCity->object().localRotation = engine::fromEuler({0, 0, turn});
    Util::SpriteTo(sprSelectCity, city.GetPortraitSpriteKey());
    pointer.Show("FX_UI_CITYINFO_POINTRING");
}

}  // namespace game
