// The notices of the player's guild. The main notice is the one that was chosen, or else the newest.
#pragma once
#include <string>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_NOTICE;
}

struct GuildNoticeObj {
    explicit GuildNoticeObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_NOTICE& record);
    std::int64_t DateForUI() const { return Date - 2000; }  // so that a new notice never seems to be from the future

    const ObjID MyObjID;
    std::string Notice;
    std::int64_t Date = 0;  // the server's time in milliseconds

    // The author.
    std::int64_t UserID = 0;
    std::string Name;
    std::uint64_t ImageID = 0;
    EnumGuildMemberRank Rank{};
    std::int32_t LV = 0, CommanderRank = 0;

    std::string TranslatedText, TranslatedLanguage;  // empty until it is translated
};

struct DATA_BASE_INFO_GUILD_NOTICE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_NOTICE;
    enum class State { None, New, Upserted, Removed };  // None: the client hasn't loaded all notices yet
    HashMap<ObjID, State> dicUpserted;
};
struct DATA_BASE_INFO_GUILD_NOTICE_SET_MAIN_NOTICE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_NOTICE_SET_MAIN_NOTICE;
    ObjID PrevNoticeID, CurrNoticeID;
};

class GuildNoticeContainer final
    : public TGuildContainer<GuildNoticeContainer, ObjID, GuildNoticeObj, DATA_BASE_INFO_GUILD_NOTICE> {
public:
    static ObjID ExportObjID(const proto::INFO_GUILD_NOTICE& record);

    ObjID MainNoticeID() const;
    Ptr<const GuildNoticeObj> GetMainNotice() const { return GetData(MainNoticeID()); }
    void SetMainNoticeID(const ObjID& id);  // empty: the newest; an unknown id changes nothing

    bool HasAllNotices = false;  // GS_GUILD_NOTICE_INFO_REQ was answered

private:
    void OnPreProcessData(const ObjID& id, DATA_BASE_INFO_GUILD_NOTICE* event) override;
    void OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<GuildNoticeObj>& notice,
                           DATA_BASE_INFO_GUILD_NOTICE* event) override;

    ObjID m_mainNoticeID;    // empty: none was chosen
    bool m_existed = false;  // whether the notice that is being changed was known before
};

}  // namespace game
