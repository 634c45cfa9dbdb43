// Creates the window system's own objects from templates, and formats times and phone numbers for labels.
#pragma once
#include <span>
#include <string>
#include <string_view>

#include "core/time/Time.h"
#include "data/assets/ResourcesEx.h"
#include "engine/SceneObject.h"

namespace game::GUITools {

// Loads the templates, if set. Otherwise they come from the game's own assets.
inline engine::Callable<engine::Object*(std::string_view path)> outsideLoader;

template <class T>
T* LoadResource(std::string_view path) {
    return outsideLoader ? dynamic_cast<T*>(outsideLoader(path)) : ResourcesEx::Load<T>(path);
}
// Null when there is no such template, or when it has no T.
template <class T>
T* CreateObjectFromPrefab(std::string_view name, std::string_view path) {
    const auto* const prefab = LoadResource<engine::SceneObject>(path);
    if (!prefab || !prefab->get<T>()) return nullptr;
    engine::SceneObject& made = prefab->clone();
    if (!name.empty()) made.name = name;
    return made.get<T>();
}

// Minutes, seconds and their fractions: 01:15.50, 1:15.50 and 1:15.5.
std::string PrintTimeFormat_xx_xx_xx(TimeSpan time);
std::string PrintTimeFormat_x_xx_xx(TimeSpan time);
std::string PrintTimeFormat_x_xx_x(TimeSpan time);

// Writes up to `showCount` of days, hours, minutes and seconds, each with its own suffix: "1d 2h". It begins with the
// first unit from `startIndex` on that isn't zero, or with `startIndex` itself if `showZeroValue` is set.
std::string PrintTimeSpanToDHMS(TimeSpan time, int startIndex, int showCount, bool showZeroValue,
                                std::span<const std::string_view> timeFormats);
std::string PrintTimeSpanFormat(TimeSpan time, int separator);  // the largest unit; separator < 0: empty below a day

std::string NormalizeToNumericFrom(std::string_view text);     // only its digits
std::string NormalizeToPhoneNoFrom(std::string_view phoneNo);  // 010-1234-5678; of any other number only the digits

}  // namespace game::GUITools
