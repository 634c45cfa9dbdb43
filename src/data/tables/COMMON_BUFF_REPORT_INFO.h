// The lines of battle and scout reports that tell of buffs: each names an effect, its target and whose side it is on.
#pragma once
#include "core/containers/HashMap.h"
#include "data/rows/CBuffHelper.h"
#include "data/tables/base/COMMON_BUFF_REPORT_INFO.h"

namespace game {

struct BuffReportRow final : gen::COMMON_BUFF_REPORT_INFO_TABLE {
    std::uint64_t BuffKey() const {
        return CBuffHelper::MakeBuffKey(BuffTarget.ContentID(), BuffContentID.ContentID(), Recipient);
    }
};

class COMMON_BUFF_REPORT_INFO final : public gen::COMMON_BUFF_REPORT_INFO<BuffReportRow> {
public:
    bool PostLoad() override;

    // The KIND of the line for such a buff; 0 when there is none.
    std::uint64_t GetBuffReportKIND(std::uint64_t buffKey) const;
    std::uint64_t GetBuffReportKIND(std::uint64_t targetID, std::uint64_t effectID,
                                    EnumBuffRecipient recipient = EnumBuffRecipient::Own) const {
        return GetBuffReportKIND(CBuffHelper::MakeBuffKey(targetID, effectID, recipient));
    }

private:
    HashMap<std::uint64_t, std::uint64_t> m_kinds;  // by buff key
};

}  // namespace game
