/*
 * Keeps the notices of the player's guild and works out which is the main one. A server record
 * gets its id, fills its object, and the two hooks around the change sort it into new, updated or
 * removed for the batch's event. The main notice is computed on each request, so a newer notice
 * takes over by itself while none is chosen.
 */
#include "model/guild/GuildNoticeContainer.h"

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
template class TDefaultObjContainer<GuildNoticeContainer, ObjID, GuildNoticeObj, DATA_BASE_INFO_GUILD_NOTICE>;

void GuildNoticeObj::SetData(const proto::INFO_GUILD_NOTICE& record) {
    Take(Notice, record.Notice());
    Take(UserID, record.UserID());
    Take(Name, record.Name());
    Take(ImageID, record.ImageID());
    Take(Rank, record.Rank());
    Take(Date, record.Date());
    Take(LV, record.LV());
    Take(CommanderRank, record.CommanderRank());
}
ObjID GuildNoticeContainer::ExportObjID(const proto::INFO_GUILD_NOTICE& record) {
    // Another guild's notice gets the empty id.
    return MyGuild::Is(record.GuildID()) ? ObjID(record.NoticeID()) : ObjID();
}

ObjID GuildNoticeContainer::MainNoticeID() const {
    if (!m_mainNoticeID.IsEmpty()) return m_mainNoticeID;
    Ptr<const GuildNoticeObj> newest;
    for (const auto& [id, notice] : Repository()) {
        // With >= the later visited of two equally old notices wins.
        if (!newest || notice->Date >= newest->Date) newest = notice;
    }
    return newest ? newest->MyObjID : ObjID();
}
void GuildNoticeContainer::SetMainNoticeID(const ObjID& id) {
    if (!id.IsEmpty() && !Contains(id)) return;
    // Read before the assignment, because the fallback counts too: with none chosen and 7 the
    // newest, choosing 3 raises {7, 3}.
    const ObjID before = MainNoticeID();
    m_mainNoticeID = id;
    if (LockedDispatchEvent()) return;
    Raise(DATA_BASE_INFO_GUILD_NOTICE_SET_MAIN_NOTICE{before, MainNoticeID()});
}

void GuildNoticeContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_GUILD_NOTICE*) {
    m_existed = Contains(id);
}
void GuildNoticeContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildNoticeObj>&,
                                             DATA_BASE_INFO_GUILD_NOTICE* event) {
    using State = DATA_BASE_INFO_GUILD_NOTICE::State;
    if (!event || result == eObjContainerProcess::PostFailed) return;
    // Until all notices are loaded an added one is None, so the first load isn't announced as new.
    // m_existed has to come from before the change, since afterwards the id is known either way.
    event->dicUpserted[id] = result == eObjContainerProcess::PostRemoved ? State::Removed
                             : !HasAllNotices                            ? State::None
                             : m_existed                                 ? State::Upserted
                                                                         : State::New;
}

}  // namespace game
