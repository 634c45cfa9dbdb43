/*
 * Turns a research tree into a flat list of cells, draws each cell and plays effects on those that
 * changed. Show keeps the tree and its owner; Nodes then asks the owner for levels, table rows and
 * progress and works out each cell's state and its lines to the parents. Refresh repeats this and
 * compares the result with the nodes shown before. Opening a node records its kind in m_touched,
 * which decides at the next Refresh whose children get the effect. Nodes can be opened only after
 * Show, since m_owner is empty until then.
 */
#include "ui/sheets/TechTreeSheet.h"

#include <algorithm>
#include <tuple>

#include "core/content/ObjIDAnalyzer.h"
#include "core/scene/AnimatorExtension.h"
#include "data/rows/IQDT.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "model/player/Requirements.h"
#include "ui/controls/Controls.h"
#include "ui/controls/UIEffect.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

bool TechNode::operator==(const TechNode& other) const {
    // Ties references, so comparing copies no strings or lines and stops at the first difference.
    const auto all = [](const TechNode& node) {
        return std::tie(node.kind, node.place, node.state, node.name, node.icon, node.level, node.highest,
                        node.canLearn, node.lines, node.progress, node.part);
    };
    return all(*this) == all(other);
}

// What can be learned

static std::int64_t NeededLevel(List<ObjID> requirements, const TechOwner& owner, std::uint64_t kind) {
    // Looks up the entry for this kind under the owner's category and reads the level from it.
    return ObjIDAnalyzer::GetRequirementValue(ObjIDAnalyzer::FindInRequirements(requirements, owner.NeededAs(), kind));
}

// Builds the drawable cell in steps: level and table row first, then the checks against the
// parents, and the final state last, because it depends on all of them.
static TechNode NodeOf(const IClientQDTTechTree& tree, const TechTreeNode& cell, const TechOwner& owner,
                       const BlockSize& size) {
    const auto kind = static_cast<std::int64_t>(cell.Kind());
    TechNode node;
    node._TutorialKey = ObjID(cell.contentID);
    node.kind = cell.Kind();
    node.place = cell.Index();
    node.level = owner.LevelOf(kind).value_or(0);
    node.highest = owner.HighestOf(kind);
    // The row describes the level to be learned next, capped at the highest: level 4 of 5 reads
    // row 5, and so does level 5.
    const std::int64_t next = std::min(node.highest, node.level + 1);
    const IQDTTechTreeObject* const row = owner.RowOf(kind, next);
    // Set before the early return, because the default state is NotLearned, which counts as
    // active.
    node.state = TechNode::State::CannotLearn;
    if (!row) return node;
    const TechOwner::Look look = owner.LookOf(kind);
    node.name = look.name;
    node.icon = look.icon;
    node.isHook = owner.IsHook(kind, next);

    // Buildings and the like are only required for the first level; other researches are checked below.
    bool hasAll = node.level > 0 || std::ranges::all_of(row->GetRequirements(), [](const ObjID& requirement) {
                      return requirement.Category() == EnumCategory::Lab || Util::VerifyRequirement(requirement);
                  });
    // A node without parents has nothing to choose from, so this half of the condition holds from
    // the start.
    bool hasAny = cell.parents.empty();
    for (const TechTreeNode::Cell& at : cell.parents) {
        const TechTreeNode* const parent = tree.GetTREENODE(at.row, at.column);
        if (!parent) continue;
        // Two conditions per parent: forAll must hold for each parent whose level is known, while
        // forAny has to be reached by just one of them.
        const std::int64_t forAll = NeededLevel(row->GetRequirements(), owner, parent->Kind());
        // A guild only needs to have begun one of the parents.
        const bool isGuild = owner.NeededAs() == EnumCategory::GuildResearch;
        const std::int64_t forAny = isGuild ? 0 : NeededLevel(row->GetRequirementsOR(), owner, parent->Kind());
        const auto level = owner.LevelOf(static_cast<std::int64_t>(parent->Kind()));
        if (level) {
            hasAll = hasAll && *level >= forAll;
            hasAny = hasAny || *level >= forAny;
        }
        // Row steps run along x and column steps along y. With blocks of 100 by 40, a parent one
        // row back in the same column lies at (-100, 0).
        const Vec2 steps(at.row - cell.Position.row, at.column - cell.Position.column);
        // The test for a level above 0 comes first, so an empty optional is never dereferenced; a
        // parent at level 0 leaves the line inactive even if nothing more is needed.
        node.lines.push_back(
            {steps * Vec2(size.width, size.height), level.value_or(0) > 0 && *level >= forAll && *level >= forAny});
    }
    node.canLearn = hasAll && hasAny;

    const auto progress = owner.ProgressOf(kind);
    if (progress) {
        node.progress = progress->text;
        node.part = progress->part;
    }
    using enum TechNode::State;
    // The order matters: progress wins over the level, so a node at level 3 of 10 that is being
    // researched is Learning, not Learned. canLearn only decides for nodes still at level 0.
    node.state = progress                     ? Learning
                 : node.level >= node.highest ? Mastered
                 : node.level > 0             ? Learned
                 : node.canLearn              ? NotLearned
                                              : CannotLearn;
    return node;
}

// Rows and columns count from 1, and empty cells get an item too, so that the sheet's line breaks
// match the tree's rows. With five columns, row 2, column 3 is item 7. Without a tree the list is
// empty.
std::vector<TechNode> TechTreeSheet::Nodes() const {
    std::vector<TechNode> nodes;
    for (int row = 1; m_tree && row <= m_tree->TotalRowCount(); ++row) {
        for (int column = 1; column <= TechTreeNode::COUNT_COLUMN; ++column) {
            const TechTreeNode* const cell = m_tree->GetTREENODE(row, column);
            if (cell && cell->Kind() != 0) {
                nodes.push_back(NodeOf(*m_tree, *cell, *m_owner, sheet->m_itemBlockSize));
            } else {
                // An empty cell still needs its place, because Refresh tells the items apart by
                // it.
                nodes.emplace_back().place = TechTreeNode::Cell{row, column}.Index();
            }
        }
    }
    return nodes;
}

// The sheet

void TechTreeSheet::Bind(GUIDisplay& window) {
    sheet->m_itemColumnCount = TechTreeNode::COUNT_COLUMN;
    // Empty cells are items as well, so clicks on them are filtered out by kind. The handler keeps
    // this pointer, so the TechTreeSheet must not move while it is subscribed.
    sheet->onEvent[eSheetEvent::ItemClicked].add({window, [this](const SheetNotice& notice) {
                                                      const TechNode* const node = notice.As<TechNode>();
                                                      if (node && node->kind != 0) Touch(*node);
                                                  }});
}

// Keeps only the address of the tree, which therefore has to outlive its use here, but shares
// ownership of the owner. Both are set before Nodes, which reads them.
void TechTreeSheet::Show(const IClientQDTTechTree& tree, std::shared_ptr<const TechOwner> owner) {
    m_tree = &tree;
    m_owner = std::move(owner);
    m_touched = 0;
    const std::vector<TechNode> nodes = Nodes();
    int place = 0;
    for (int i = 0; i < static_cast<int>(nodes.size()); ++i) {
        const TechNode& node = nodes[static_cast<std::size_t>(i)];
        // Ends at the first node being learned, or else at the last one that isn't CannotLearn.
        // With Learned at 0, Learning at 3 and NotLearned at 7, it scrolls to 3; without the
        // Learning node, to 7. The kind is checked because empty cells count as active.
        if (node.kind != 0 && node.IsActive()) place = i;
        if (node.state == TechNode::State::Learning) break;
    }
    sheet->SetItems<Block>(nodes);
    sheet->SetViewPositionToItemAt(place);
}
void TechTreeSheet::Refresh() {
    if (!m_tree) return;
    std::vector<TechNode> before;
    // Copied before ShowItems brings in the new nodes, since PlayOpened needs the old canLearn
    // values.
    for (const TechNode* const node : sheet->GetAllItemDatas<TechNode>()) before.push_back(*node);
    // Matches items by place and not by kind, which is 0 for each empty cell.
    sheet->ShowItems<Block>(Nodes(), &TechNode::place);
    PlayOpened(before);
}
void TechTreeSheet::Tick() {
    const auto isLearned = [](const TechNode* node) { return node->state == TechNode::State::Learning; };
    // Looks at the nodes as last shown, so finished research still triggers one more Refresh,
    // which replaces its Learning state; after that, ticks do nothing until another node is
    // Learning.
    if (std::ranges::any_of(sheet->GetAllItemDatas<TechNode>(), isLearned)) Refresh();
}

int TechTreeSheet::Find(std::uint64_t kind) const {
    return kind == 0 ? -1 : sheet->FindItemIndexByData<TechNode>([&](const auto& node) { return node.kind == kind; });
}
// Does nothing for a kind that isn't in the tree, and a node opened here is reported to the owner
// as not touched.
void TechTreeSheet::MoveTo(std::uint64_t kind, bool opens, EnumScrollMode mode) {
    const int row = Find(kind);
    if (row < 0) return;
    sheet->SetViewPositionToItemAt(row, mode);
    if (opens) Open(*sheet->GetItemData<TechNode>(row), false);
}
void TechTreeSheet::Open(const TechNode& node, bool touched) {
    m_touched = node.kind;
    m_owner->Open(node, touched);
}

void TechTreeSheet::PlayComplete(std::uint64_t kind) {
    // Without a block for the node, the sound is skipped along with the effect.
    Block* const block = sheet->GetSheetBlockHandler<Block>(Find(kind));
    if (!block) return;
    block->PlayOnce(m_owner->CompleteEffect(), m_owner->CompleteClip());
    const auto* const row = CLIENT_EFFECT_UI_INFO::Instance().GetTABLE(m_owner->CompleteEffect());
    if (row && m_owner->CompletesLoudly()) SoundManager::Play_SFX(row->SoundKey);
}
// Shows which nodes can be learned now, or no longer can, because of the research that was touched last.
void TechTreeSheet::PlayOpened(const std::vector<TechNode>& before) {
    for (const TechNode& old : before) {
        const int row = Find(old.kind);
        const bool canLearn = row >= 0 && sheet->GetItemData<TechNode>(row)->canLearn;
        // Skips empty cells, for which Find gives -1, and nodes whose canLearn stayed the same.
        if (row < 0 || old.canLearn == canLearn) continue;
        const auto& cells = m_tree->GetTREENODE();
        const auto cell = cells.find(old.place);
        // A node counts only if the research opened last is one of its direct parents; changes
        // with another cause stay without effect.
        const bool isNext =
            cell != cells.end() && std::ranges::any_of(cell->second.parents, [&](const TechTreeNode::Cell& at) {
                const TechTreeNode* const parent = m_tree->GetTREENODE(at.row, at.column);
                return parent && parent->Kind() == m_touched;
            });
        if (!isNext) continue;
        GUIScene::Instance()->CloseDisplay("GUI_TacticsCategoryPopup");  // the research was learned in this popup
        Block* const block = sheet->GetSheetBlockHandler<Block>(row);
        // The popup closes on a change either way, but the effect plays only when the node became
        // learnable.
        if (block && canLearn) block->PlayOnce("FX_UI_COMMNADER_TECH_OPENABLE", "fx_ui_commandertactics_able");
    }
}

// A node

void TechTreeSheet::Block::OnUpdatedBlock(const TechNode& node) {
    using enum TechNode::State;
    // The other elements lie below goNode, so hiding it is enough for an empty cell and the rest
    // can keep their old values.
    game::Show(goNode, node.kind != 0);
    if (node.kind == 0) return;
    const bool isClosed = node.state == CannotLearn;
    // Indexed by State in its declared order, like the two colour tables below; a change to the
    // enum has to be made in all three.
    constexpr int kFrames[] = {1, 1, 2, 3, 4};
    m_rdoFrame->SetTurnon(kFrames[static_cast<int>(node.state)]);
    Util::SpriteTo(m_sprIcon, node.icon);
    m_sprLevelBG->spriteName = isClosed ? "Win32_window_13_5_1" : "Win32_window_13_5";
    m_lblName->text = node.name;
    Util::LabelColorTo(m_lblName, isClosed ? FONT_COLOR::GRAY_1 : FONT_COLOR::WHITE_1);
    m_lblLevel->text = std::to_string(node.level) + " / " + std::to_string(node.highest);
    constexpr FONT_COLOR kLevelColors[] = {FONT_COLOR::WHITE_1, FONT_COLOR::ORANGE_1, FONT_COLOR::ORANGE_1,
                                           FONT_COLOR::SKYBLUE_2, FONT_COLOR::GRAY_1};
    constexpr FONT_COLOR kStateColors[] = {FONT_COLOR::GRAY_1, FONT_COLOR::ORANGE_1, FONT_COLOR::ORANGE_1,
                                           FONT_COLOR::SKYBLUE_2, FONT_COLOR::RED_1};
    Util::LabelColorTo(m_lblLevel, kLevelColors[static_cast<int>(node.state)]);
    m_sprState->color = node.state == Mastered ? Util::MakeColor(110, 215, 222)
                                               : Util::GetLabelColor(kStateColors[static_cast<int>(node.state)]);
    game::Show(m_goHooking, node.isHook);
    game::Show(m_goTimedTaskActivated, node.state == Learning);
    m_lblRemainTime->text = node.progress;
    m_sprRemainTime->fillAmount = node.part;
    learning.Show(node.state == Learning ? "FX_UI_TACTICSLABTECHTREE_LEARNING" : "");
    for (std::size_t i = 0; i < m_sprLines.size(); ++i) {
        Sprite& line = *m_sprLines[i];
        // The block has a fixed number of line sprites; those beyond the node's lines are hidden,
        // as they may still show an earlier node.
        game::Show(&line, i < node.lines.size());
        if (i >= node.lines.size()) continue;
        const auto& [toParent, linked] = node.lines[i];
        line.object().localRotation = angleAxis(glm::degrees(std::atan2(toParent.y, toParent.x)), Vec3(0, 0, 1));
        // Cut to whole units: a parent at (-100, -40) is 107.7 away, which gives 107.
        line.width = static_cast<int>(glm::length(toParent));
        line.spriteName = linked ? "Win32_guide_line_active" : "Win32_guide_line";
    }
}

void TechTreeSheet::Block::PlayOnce(std::string_view effect, std::string_view clip) {
    // The routine goes on after this call returns, so it gets its own strings instead of views
    // that may no longer be valid.
    run(PlayEffect(std::string(effect), std::string(clip)));
}
Routine TechTreeSheet::Block::PlayEffect(std::string effect, std::string clip) {
    co_await seconds(0.1);
    co_await PlayUIEffect(m_goFxNode, std::move(effect), std::move(clip));
}

}  // namespace game
