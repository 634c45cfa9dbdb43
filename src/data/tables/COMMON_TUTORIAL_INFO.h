// The tutorials: what plays them, what completes them, and in which order every new player goes through some of them.
#pragma once
#include <vector>

#include "data/tables/base/COMMON_TUTORIAL_INFO.h"

namespace game {

struct TutorialRow : gen::COMMON_TUTORIAL_INFO_TABLE {
    bool IsForcedTutorial() const { return Order != 0; }
};

class COMMON_TUTORIAL_INFO final : public gen::COMMON_TUTORIAL_INFO<TutorialRow> {
public:
    bool PostLoad() override;

    const std::vector<const tagTABLE*>& GetForcedTutorialList() const { return m_forced; }  // in their order

private:
    std::vector<const tagTABLE*> m_forced;
};

}  // namespace game
