// A sound with several recordings, so that it doesn't get tiresome.
#pragma once
#include <string_view>

#include "core/math/Random.h"

namespace game {

template <class Columns>
struct SoundRow final : Columns {
    // These are empty if the sound has no recording.
    std::string_view GetAssetName() const { return this->AssetNames.empty() ? "" : this->AssetNames.front(); }
    std::string_view GetRandomAssetName() const {
        return this->AssetNames.empty() ? "" : this->AssetNames[RandomBelow(this->AssetNames.size())];
    }
};

}  // namespace game
