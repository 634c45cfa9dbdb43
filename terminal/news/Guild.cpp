#include <map>
#include <optional>

#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "terminal/Screen.h"
#include "terminal/news/News.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"

namespace game {

// The last donation closes the window of a guild building, and no text tells that it was the last.
class GuildBuildingNews final : public News {
public:
    void Update(const Listener& player) override {
        std::map<std::uint64_t, int> levels;
        for (const auto& [id, building] : MyGuild::GuildBuildingContainer().Repository()) {
            levels[id.DatabaseID()] = building->Level;
            const auto before = m_levels.find(id.DatabaseID());
            if (before == m_levels.end() || before->second == 0 || building->Level <= before->second) continue;
            player.tell(*Format(Said("{0} has reached level {1}."), NameOnField(id), building->Level));
        }
        m_levels = std::move(levels);
    }

private:
    std::map<std::uint64_t, int> m_levels;
};

class AllianceNews final : public News {  // a guild that was asked to lead the player's guild may agree
public:
    void Update(const Listener& player) override {
        if (!HasData() || !MyGuild::Exists()) return m_leader.reset();
        const auto& leader = MyGuild::BaseInfo().ParentGuild;
        const auto before = std::exchange(m_leader, leader.GuildID);
        if (!before || leader.GuildID.IsEmpty() || leader.GuildID == *before) return;
        const std::string joined = OneLine(
            Util::TextFormat("GUILD_MESSAGE_GUILD_GROUP_JOIN_DONE", Util::MakeTextNameTagOnly(leader.NickName)));
        if (!player.Reads(joined)) player.tell(joined);
    }

private:
    std::optional<ObjID> m_leader;  // the guild that leads the player's guild
};

class RaidNews final : public News {  // at the end of a raid, the game only removes its clock
public:
    void Update(const Listener& player) override {
        const auto raid = MyGuild::GuildInvaderEventContainer().Raid();
        const bool isOn = raid && raid->CalcState() == GuildInvaderState::Processing;
        if (!std::exchange(m_isOn, isOn) || isOn || !raid) return;
        const GuildMemberObj* const me = GuildMemberContainer::MyMember();
        player.tell(Said(me && me->RaidPoint > 0 ? "The raid is over. \"Take your reward\" stands in the menu now."
                                                 : "The raid is over. Who beats none of its monsters gets nothing."));
    }

private:
    bool m_isOn = false;
};

extern const std::vector<NewsMaker> kGuildNews = {Make<GuildBuildingNews>, Make<AllianceNews>, Make<RaidNews>};

}  // namespace game
