/*
 * Copies the fields common to field objects out of server records, and tells from them whether an
 * object is shielded or its details are old.
 */
#include "model/field/FieldObjectData.h"

#include "core/QDebug.h"
#include "core/time/RealTimer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "net/proto/INFO_SIMPLE.h"

namespace game {

// OwnerID, HasDetailInfo and RecordingTime stay untouched, so a short record never makes old
// details look fresh.
void FieldObjectData::SetData(const proto::INFO_SIMPLE_GAMEOBJECT& record) {
    PosX = record.PosX();
    PosY = record.PosY();
}
void FieldObjectData::SetData(const proto::INFO_GAMEOBJECT& record) {
    Take(OwnerID, record.OwnerID());
    PosX = record.Pos_X();
    PosY = record.Pos_Y();
    HasDetailInfo = true;
    RecordingTime = RealTimer::UtcNow();
}

bool FieldObjectData::Shield() const {
    using enum FieldObjectState_EnumKIND;
    return Is(SHIELD_USER) || Is(SHIELD_GUILD) || Is(SHIELD_SYSTEM);
}
bool FieldObjectData::IsExpiredTime() const {
    return RealTimer::UtcNow() - RecordingTime > std::chrono::seconds(10);
}

}  // namespace game
