// Permanent improvements of a player's troops. Each of their figures improves in steps, for iron. With the steps of
// soldiers, sockets open, each with a buff for all soldiers, and these buffs can be exchanged. See
// COMMON_UNIT_BUFF_INFO and COMMON_UNIT_SOCKET_INFO.
//     if (const auto price = veterans.PriceOf(request); price && Pay(me, {.iron = *price})) veterans.Improve(request);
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
    // In iron. None: nothing is left to improve.
    std::optional<std::int64_t> PriceOf(const game::proto::GS_UNIT_STAT_ENHANCE_REQ& asked) const;
    game::answer::GS_UNIT_STAT_ENHANCE_ACK Improve(const game::proto::GS_UNIT_STAT_ENHANCE_REQ& asked);  // it may fail
    game::answer::GS_UNIT_SOCKET_SLOT_NFY OpenSockets();  // returns those that have just opened
    std::int64_t PriceOfExchange() const;
    void Exchange();

    std::vector<game::answer::INFO_UNIT_STAT> Figures() const;
    std::vector<game::answer::INFO_UNIT_SOCKET> Sockets() const;
    std::vector<game::ObjID> Buffs() const;  // in COMMON_BUFF_INFO

private:
    int Steps() const;  // of all soldiers together
    std::int64_t Draw();
    std::map<std::int64_t, int> m_figures;           // steps, by their keys
    std::map<std::int64_t, std::int64_t> m_sockets;  // kind of the buff in each
    int m_tries = 0, m_drawn = 0;
};

}  // namespace peer
