// What troops learn for good: each of their figures improves in steps, for iron. By and by that opens sockets for
// soldiers, each with a buff for all of them, which may be exchanged. All as COMMON_UNIT_BUFF_INFO and
// COMMON_UNIT_SOCKET_INFO say.
//     if (const auto price = veterans.PriceOf(request); price && Pay({.iron = *price})) veterans.Improve(request);
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "net/answer/GS_UNIT.h"
#include "net/proto/GS_UNIT.h"

namespace peer {

class Veterans {
public:
    static game::EnumCategory UnitsOf(const game::proto::GS_UNIT_STAT_ENHANCE_REQ& asked);
    // In iron. None: nothing is left to improve there.
    std::optional<std::int64_t> PriceOf(const game::proto::GS_UNIT_STAT_ENHANCE_REQ& asked) const;
    game::answer::GS_UNIT_STAT_ENHANCE_ACK Improve(const game::proto::GS_UNIT_STAT_ENHANCE_REQ& asked);  // or it fails
    game::answer::GS_UNIT_SOCKET_SLOT_NFY OpenSockets();  // those that this has opened
    std::int64_t PriceOfExchange() const;
    void Exchange();

    std::vector<game::answer::INFO_UNIT_STAT> Figures() const;
    std::vector<game::answer::INFO_UNIT_SOCKET> Sockets() const;
    std::vector<game::ObjID> Buffs() const;  // of COMMON_BUFF_INFO

private:
    int Steps() const;  // of all soldiers
    std::int64_t Draw();
    std::map<std::int64_t, int> m_figures;           // steps, by their keys
    std::map<std::int64_t, std::int64_t> m_sockets;  // what is in them
    int m_tries = 0, m_drawn = 0;
};

}  // namespace peer
