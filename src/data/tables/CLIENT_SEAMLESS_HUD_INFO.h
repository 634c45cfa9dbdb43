// What is shown of an object while the field map is zoomed out.
#pragma once
#include "core/Enums.h"
#include "data/tables/base/CLIENT_SEAMLESS_HUD_INFO.h"

namespace game {

class CLIENT_SEAMLESS_HUD_INFO final : public gen::CLIENT_SEAMLESS_HUD_INFO {
public:
    struct ShownHud {
        bool icon = false, headUp = false;
        bool operator==(const ShownHud&) const = default;
    };
    // The first matching rule counts.
    ShownHud CheckHudSet(std::int64_t showLevel, EnumCategory category, std::int64_t kind, EnumOwnerType owner) const {
        for (const tagSEAMSET& rule : GetHudSet(showLevel, category)) {
            const bool anyKind = rule.Cond_Kind == 0, anyOwner = EnumOwnerType(rule.Cond_Owner) == EnumOwnerType::All;
            if ((anyKind || rule.Cond_Kind == kind) && (anyOwner || EnumOwnerType(rule.Cond_Owner) == owner)) {
                return {rule.Show_Icon, rule.Show_Headup};
            }
        }
        return {};
    }
};

}  // namespace game
