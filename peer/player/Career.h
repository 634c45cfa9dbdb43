// How far the player's commander has come: fights bring experience, which raises his level, and so his tactics, and
// points for his rank.
//     career.Win(1);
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
    const std::vector<std::uint64_t>& Promoted() const { return m_promoted; }  // when, to each rank
    std::vector<game::answer::INFO_ASSET> Points() const;                      // these, and those of his tactics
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
