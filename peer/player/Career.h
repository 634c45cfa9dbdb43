// The career of a player's commander. Fights bring him experience, which raises his level and with it his tactics, and
// points, which raise his rank.
//     career.Win(1, now);
//     notice.Rank = career.Rank();
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/INFO_ASSET.h"

namespace peer {

class Career {
public:
    int Level() const { return m_level; }
    int Rank() const { return static_cast<int>(m_promoted.size()); }
    const std::vector<std::uint64_t>& Promoted() const { return m_promoted; }  // the time of each promotion
    std::vector<game::answer::INFO_ASSET> Points() const;                      // of experience, rank and tactics
    std::int64_t Salary() const;                                               // in dollars
    std::int64_t salaryTime = 0;  // when he took the last one, in seconds since 1970

    // Times are seconds since 1970.
    void Begin(std::int64_t now) { m_promoted = {static_cast<std::uint64_t>(now)}; }
    void Learn(std::int64_t experience, std::int64_t now);
    void Win(int fights, std::int64_t now);

private:
    void Promote(std::int64_t now);

    std::vector<std::uint64_t> m_promoted{0};
    int m_level = 3;
    std::int64_t m_experience = 40, m_rankPoints = 0;
};

}  // namespace peer
