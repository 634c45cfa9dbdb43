// Applies a player's buffs to a number: those of his buildings, his research and his guild's research. They are read
// from assets/tables and counted as the client does, so that both get the same times and prices.
//     const Buffs buffs(Levels(me), me.laboratory->Levels(now));
//     BuffValue::REQUIREMENT(buffs.Of(seconds, Buffs::kBuilding, EnumBuffCategory::TimeUpgrade, EnumCategory::Lab))
#pragma once
#include <cstdint>
#include <set>
#include <vector>

#include "core/Enums.h"
#include "core/content/BuffValue.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_LAB.h"

namespace peer {

class Buffs {
public:
    static constexpr std::uint64_t kBuilding = game::ObjID::MakeContentID(game::EnumCategory::Building, 0),
                                   kUnit = game::ObjID::MakeContentID(game::EnumCategory::Unit, 0),
                                   kCraft = game::ObjID::MakeContentID(game::EnumCategory::Craft, 0);

    Buffs() = default;  // none
    Buffs(const std::vector<game::answer::INFO_BUILDING>& buildings,
          const std::vector<game::answer::INFO_LAB>& research, const std::vector<game::answer::INFO_LAB>& ofGuild = {});

    void Add(std::int64_t kind) { m_kinds.push_back(kind); }
    void Add(const std::vector<game::ObjID>& buffs) {
        for (const game::ObjID& buff : buffs) Add(static_cast<std::int64_t>(buff.KIND()));
    }

    // The result isn't rounded.
    double Of(std::int64_t number, std::uint64_t target, game::EnumBuffCategory what,
              game::EnumCategory thing = game::EnumCategory::NoneCategory) const;
    // The buffs that help such troops in a fight, as COMMON_BUFF_REPORT_INFO lists them.
    std::vector<game::ObjID> InReport(const std::set<game::EnumCategory>& troops) const;

private:
    game::BuffValue Sum(std::uint64_t target, std::uint64_t effect) const;
    std::vector<std::int64_t> m_kinds;  // in COMMON_BUFF_INFO
};

}  // namespace peer
