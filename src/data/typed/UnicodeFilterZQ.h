// The filter that guild, outpost and commander names must pass; its list comes with the data.
//     if (!UnicodeFilterZQ::Instance().IsSupportString(name)) ...
#pragma once
#include "core/TSingleton.h"
#include "data/typed/UnicodeFilterBase.h"

namespace game {

class UnicodeFilterZQ final : public TSingleton<UnicodeFilterZQ>, public UnicodeFilterBase {
    friend class TSingleton<UnicodeFilterZQ>;
    UnicodeFilterZQ() = default;
    void OnCreateSingleton() override;
};

}  // namespace game
