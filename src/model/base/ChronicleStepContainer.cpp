/*
 * Fills the chronicle's steps from server records and finds their table rows; the record's KIND is
 * both the container's key and the key of the row.
 */
#include "model/base/ChronicleStepContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_CHRONICLE.h"

namespace game {
// Instantiated here, where the .inl with the template's member bodies is included.
template class TDefaultObjContainer<ChronicleStepContainer, std::uint64_t, ChronicleStepObj,
                                    DATA_BASE_INFO_CHRONICLE_STEP>;

void ChronicleStepObj::SetData(const proto::INFO_CHRONICLE_STEP& record) {
    Take(BeginTimeSec, record.BeginTimeSec());
    Take(EndTimeSec, record.EndTimeSec());
}
const ChronicleRow* ChronicleStepObj::qdt() const {
    return COMMON_CHRONICLE_INFO::Instance().GetTABLENEW(MyObjID);
}

std::uint64_t ChronicleStepContainer::ExportObjID(const proto::INFO_CHRONICLE_STEP& record) {
    return record.KIND();
}

}  // namespace game
