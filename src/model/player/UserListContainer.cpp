/*
 * Fills a character's entry from a server record, under the record's user id as its key, and
 * raises one event for each entry that the container has processed.
 */
#include "model/player/UserListContainer.h"

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_USERBASE.h"

namespace game {
// The template's bodies come from the .inl file, so they're instantiated here for this container.
template class TDefaultObjContainer<UserListContainer, std::uint64_t, InfoUserBase, DATA_BASE_INFO_USERBASE>;

void InfoUserBase::SetData(const proto::INFO_USERBASE& record) {
    Take(ServerID, record.ServerID());
    Take(UserName, record.Name());
    Take(ImageID, record.ImageID());
    Take(HeroModelID, record.HeroModelID());
    Take(CastleLV, record.CastleLV());
    Take(CastleSubLV, record.CastleSubLV());
    Take(RealTimeBirth, record.RealTimeBirth());
    Take(RealTimeLogout, record.RealTimeLogout());
}

std::uint64_t UserListContainer::ExportObjID(const proto::INFO_USERBASE& record) {
    return record.UserID();
}
void UserListContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t&,
                                          const Ptr<InfoUserBase>& character, DATA_BASE_INFO_USERBASE*) {
    // The `event` argument isn't used, because CreateDispatchEvent returns nothing. Each character
    // gets an event of its own instead.
    if (result == eObjContainerProcess::PostFailed || LockedDispatchEvent()) return;
    Raise(DATA_BASE_INFO_USERBASE{*character, result == eObjContainerProcess::PostRemoved});
}

}  // namespace game
