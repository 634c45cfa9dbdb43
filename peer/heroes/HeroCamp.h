// Recruits a player's heroes and raises them. A level takes experience, as in COMMON_HERO_INFO, or a book; a grade
// takes ten shards. Cleo joins for a letter, and Ines for one that two deeds bring. Esra and Finn, who lead tanks and
// helicopters, join for letters that levels 4 and 5 of the headquarters bring. Dane joins for ten shards of his own,
// which are drawn with tickets. Notes enhance skills.
//     answers.push_back(Make(camp.Grow(squads.HeroOf(request.HeroID()))));
#pragma once
#include <map>
#include <optional>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_GACHA.h"
#include "net/answer/GS_HERO.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_GACHA.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/GS_INVEN.h"
#include "peer/SampleRows.h"
#include "peer/troops/Squads.h"

namespace peer {

const SampleRow* HeroRow(const game::ObjID& hero, std::int64_t level);  // none: the hero has no such level

class HeroCamp {
public:
    game::answer::GS_HERO_GROWUP_ACK Grow(game::answer::INFO_HERO* hero);  // null: the player has no such hero
    int LackOf(const game::answer::INFO_HERO* hero) const;  // experience that is missing for the next level
    game::answer::GS_HERO_UPGRADE_ACK Raise(game::answer::INFO_HERO* hero);
    game::answer::INFO_ASSET Points() const;
    std::vector<game::answer::INFO_ITEM> Items() const;
    // Adds items that are used here, such as shards and tickets. False: `things` aren't.
    bool Add(const game::ObjID& things);
    void AddPoints(int count) { m_points += count; }

    // These return none when the player lacks what it takes.
    std::optional<game::answer::GS_BUILDING_PRODUCT_ASSIGN_ACK> Recruit(
        const game::proto::GS_BUILDING_PRODUCT_ASSIGN_REQ& asked, Squads& squads);
    std::optional<game::answer::GS_GACHA_PLAY_ACK> Draw(const game::proto::GS_GACHA_PLAY_REQ& asked);
    std::optional<game::answer::GS_HERO_SKILL_ENHANCE_ACK> Enhance(const game::proto::GS_HERO_SKILL_ENHANCE_REQ& asked,
                                                                   game::answer::INFO_HERO* hero);
    std::optional<game::answer::GS_INVEN_USE_HEROLEVELUP_ACK> Teach(  // one level for a book
        const game::proto::GS_INVEN_USE_HEROLEVELUP_REQ& asked, game::answer::INFO_HERO* hero);

private:
    enum Kind {
        Shard = 101,
        LetterToCleo = 934003,
        ShardOfDane,
        Notes = 934010,
        Ticket,
        GoldTicket,
        Book,
        LetterToInes,
        LetterToEsra,
        LetterToFinn
    };
    bool Take(int kind, int count);
    // Returns the kind that was added: once Dane needs no more shards, his count as common ones.
    int Put(int kind, int count);
    game::answer::INFO_ITEM Item(int kind) const;

    int m_points = 500;
    bool m_isDaneComplete = false;  // Dane needs no more shards
    std::map<int, int> m_items{{Shard, 25}, {LetterToCleo, 1}, {ShardOfDane, 2}, {Notes, 9}, {Ticket, 13}, {Book, 2}};
};

}  // namespace peer
