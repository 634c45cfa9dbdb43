/*
 * Draws one alliance from a flat list of its guilds. SetData chooses between the single mark and
 * the tree; for the tree, TreeOf numbers the guilds' places, and each place then shows its guild
 * or appears as free. Above relies on the same numbering to find a parent. Show and Light share a
 * place's effect, so a place that gets another guild loses its light. A tap goes from the place to
 * GuildAllianceManager::Choose.
 */
#include "world/alliances/GuildAlliance.h"

#include <algorithm>

#include "data/assets/MakeModel.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "engine/Collider.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/AllianceRules.h"
#include "model/guild/MyGuild.h"
#include "world/alliances/GuildAllianceManager.h"

namespace game {

// The tree

std::vector<GuildInTree> TreeOf(const std::vector<GuildData>& guilds) {
    constexpr int kBelow = 2;
    // The entries point into guilds, so they hold only as long as the caller keeps that vector
    // unchanged.
    std::vector<GuildInTree> tree;
    if (guilds.empty()) return tree;
    // If every guild names a parent, the first in the list becomes the top, so a list with guilds
    // always gives a tree.
    const auto top = std::ranges::find_if(guilds, [](const GuildData& guild) { return guild.ParentID.IsEmpty(); });
    tree.push_back({0, top == guilds.end() ? &guilds.front() : &*top});
    // The tree grows while it is walked, level by level. An index and a copy of the entry are used
    // because push_back can move the elements.
    for (std::size_t at = 0; at < tree.size(); ++at) {
        const auto [place, parent] = tree[at];
        for (int i = 0; i < std::min(kBelow, static_cast<int>(parent->ChildIDs.size())); ++i) {
            // The children of place 2 get 5 and 6; those of place 3 would begin at 7, past the
            // last place, and are dropped. The number depends on the child's position in ChildIDs,
            // so a missing first child leaves its place free and doesn't move the second.
            const int below = kBelow * place + 1 + i;
            if (below >= GuildAlliance::kMostPlaces) break;
            const auto child =
                std::ranges::find(guilds, parent->ChildIDs[static_cast<std::size_t>(i)], &GuildData::GuildID);
            // Each guild appears only once, even if the server's links form a circle.
            if (child == guilds.end() || std::ranges::count(tree, &*child, &GuildInTree::guild) > 0) continue;
            tree.push_back({below, &*child});
        }
    }
    return tree;
}

void GuildAlliance::awake() {
    constexpr Vec3 kPlaces[kMostPlaces] = {{0, 0, 45},    {-32, 0, 0},  {32, 0, 0},  {-48, 0, -45},
                                           {-16, 0, -45}, {16, 0, -45}, {48, 0, -45}};
    for (std::size_t i = 0; i < m_ListTree.size(); ++i) {
        SceneObject& place = m_ListTree[i]->object();
        if (place.localPosition == Vec3(0)) place.localPosition = kPlaces[i];  // unless an asset has laid them out
    }
}

void GuildAlliance::SetData(const std::vector<GuildData>& guilds) {
    constexpr float kSmall = 0.7f, kBig = 1.3f, kRaised = 66;
    const bool isAlone = guilds.size() == 1, hasThreeLevels = Util::GetGuildAllianceDepth() == 3;
    const int places = Util::GetGuildAllianceDepthConvertCnt();
    m_goOneRoot->setActive(isAlone);
    m_goTreeRoot->setActive(guilds.size() > 1);
    m_goTreeRoot->localPosition.y = guilds.size() > 1 && hasThreeLevels ? kRaised : 0;
    for (const auto& line : m_goLines) line->setActive(hasThreeLevels);
    // A single guild gets 0.7 whatever the depth; otherwise three levels give 1.3 and fewer give
    // 1.
    const float size = isAlone ? kSmall : hasThreeLevels ? kBig : 1;
    m_goBG->localScale = m_goBG_Mine->localScale = Vec3(size);
    const ObjID mine = User::Instance().GuildID;
    m_goBG_Mine->setActive(!mine.IsEmpty() && std::ranges::count(guilds, mine, &GuildData::GuildID) > 0);
    // The tree's places keep their former guilds here, hidden with their root.
    if (isAlone) return m_DepandenceGuild->Show(guilds.front());

    // Places that TreeOf doesn't fill keep an empty id, which Show takes as free. An empty list
    // thus frees all of them.
    std::vector<GuildData> shown(static_cast<std::size_t>(kMostPlaces));
    for (const auto& [place, guild] : TreeOf(guilds)) {
        if (place < places) shown[static_cast<std::size_t>(place)] = *guild;
    }
    for (std::size_t i = 0; i < m_ListTree.size(); ++i) {
        m_ListTree[i]->object().setActive(static_cast<int>(i) < places);
        m_ListTree[i]->Show(shown[i]);
    }
}
void GuildAlliance::RefreshSize(float root, float other) {
    m_goOneRoot->localScale = Vec3(root);
    for (std::size_t i = 0; i < m_ListTree.size(); ++i) {
        m_ListTree[i]->object().localScale = Vec3(i == 0 ? root : other);
    }
}
void GuildAlliance::Light(const ObjID& guild) {
    // Without the first test, an empty id would match the free places, whose id is empty too.
    const auto light = [&](Place& place) { place.Light(!guild.IsEmpty() && place.guild.GuildID == guild); };
    for (const auto& place : m_ListTree) light(*place);
    light(*m_DepandenceGuild);
}
const GuildData* GuildAlliance::Above(const Place& place) const {
    const auto isIt = [&](const auto& each) { return each.get() == &place; };
    const auto at = std::ranges::find_if(m_ListTree, isIt) - m_ListTree.begin();
    // The top has nothing above it. A place that isn't in the tree, such as m_DepandenceGuild,
    // isn't found and gives the size of the list.
    if (at == 0 || at == std::ssize(m_ListTree)) return nullptr;
    // Undoes the numbering of TreeOf: 3 and 4 give 1, 5 and 6 give 2.
    const GuildData& above = m_ListTree[static_cast<std::size_t>(at - 1) / 2]->guild;
    return above.GuildID.IsEmpty() ? nullptr : &above;
}

// A place

void GuildAlliance::Place::awake() {
    constexpr float kSize = 28;
    object().getOrAdd<BoxCollider>().size = {kSize, 1, kSize};
}
void GuildAlliance::Place::Show(const GuildData& shown) {
    // Must be compared before guild is overwritten. Showing the same guild again, as with fresh
    // data, keeps its light.
    const bool isOther = guild.GuildID != shown.GuildID;
    guild = shown;
    if (isOther) Light(false);
    const bool isFree = guild.GuildID.IsEmpty();
    m_goGuild->setActive(!isFree);
    m_goAddRoot->setActive(isFree);
    using enum Util::SpriteSize;
    Util::SpriteTo(m_spr_Mark, Util::GetGuildMarkSymbolSpriteKey(guild.Mark, Big));
    Util::SpriteTo(m_spr_BG, Util::GetGuildMarkBackGroundSpriteKey(guild.Mark, Big));
    m_lbl_Name->text = guild.NickName;
    const bool isMine = MyGuild::Exists() && guild.GuildID == MyGuild::GuildID();
    Util::LabelColorTo(m_lbl_Name, isMine ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
}
void GuildAlliance::Place::Light(bool isLit) {
    if (!isLit) {
        if (m_effect) destroy(*m_effect);
        // Null again, so that IsLit turns false and the next Light(true) makes a new effect. While
        // one exists, Light(true) changes nothing.
        m_effect = nullptr;
    } else if (!m_effect && !guild.GuildID.IsEmpty()) {
        m_effect = MakeModel(GamePath::eAssetType::EFFECT, "fx_ui_guildalliance_pick", *m_FX);
    }
}
void GuildAlliance::Place::OnClick() {
    GuildAllianceManager::Choose(*this);
}

static const Named<GuildAlliance> s_named;

}  // namespace game
