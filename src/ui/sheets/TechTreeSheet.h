// Shows a research tree as a grid of five columns, with lines from each node to those that it requires. The owner tells
// whose research it is:
//     TechTreeSheet tree{"m_sheetTechTree"};
//     tree.Bind(*this);                                                     // in OnBuilt
//     tree.Show(CLIENT_LAB_UI_TECHTREE_BATTLE_INFO::Instance(), std::make_shared<LabTechs>());
//     tree.Refresh();                                                       // when levels or what they need change
//     tree.PlayComplete(kind);
#pragma once
#include <memory>
#include <optional>

#include "data/rows/TechTree.h"
#include "ui/buttons/RadioObjects.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIDisplay.h"

namespace game {
struct IQDTTechTreeObject;

struct TechNode : TutorialSheetItem {  // one cell, ready to draw
    enum class State { NotLearned, Learned, Learning, Mastered, CannotLearn };
    struct Line {
        Vec2 toParent{0, 0};
        bool linked = false;  // the parent's level is high enough
        bool operator==(const Line&) const = default;
    };
    std::uint64_t kind = 0;  // 0: an empty cell
    int place = 0;
    State state{};
    std::string name;
    std::string_view icon;
    std::int64_t level = 0, highest = 0;
    bool canLearn = false;
    bool isHook = false;
    std::vector<Line> lines;
    std::string progress;  // while it is being learned: the time left, or a percentage
    float part = 0;
    bool operator==(const TechNode& other) const;
    bool IsActive() const { return state != State::CannotLearn; }
};

// The one whose research a tree shows. Tells the levels reached and what the tables say, and opens a touched node.
class TechOwner {
public:
    struct Look {
        std::string name;
        std::string_view icon, descKey;
    };
    struct Progress {
        std::string text;
        float part = 0;
    };
    virtual ~TechOwner() = default;
    virtual std::optional<std::int64_t> LevelOf(std::int64_t kind) const = 0;  // none or 0: never begun
    virtual std::int64_t HighestOf(std::int64_t kind) const = 0;
    virtual const IQDTTechTreeObject* RowOf(std::int64_t kind, std::int64_t level) const = 0;
    virtual List<ObjID> SkillsOf(std::int64_t kind, std::int64_t level) const = 0;  // the skills that this level gives
    virtual Look LookOf(std::int64_t kind) const = 0;
    virtual bool IsHook(std::int64_t /*kind*/, std::int64_t /*level*/) const { return false; }
    virtual EnumCategory NeededAs() const { return EnumCategory::Lab; }  // how rows name a required research
    virtual std::optional<Progress> ProgressOf(std::int64_t /*kind*/) const { return {}; }  // none: not in progress
    virtual std::string_view CompleteEffect() const { return "FX_UI_TACTICSLABTECHTREE_LEARNING"; }
    virtual std::string_view CompleteClip() const { return "fx_ui_techactive_complete"; }
    virtual bool CompletesLoudly() const { return false; }
    virtual void Open(const TechNode& node, bool touched) const = 0;  // touched: false when another window leads here
};

class LabTechs : public TechOwner {  // research in the player's laboratory
public:
    std::optional<std::int64_t> LevelOf(std::int64_t kind) const override;
    std::int64_t HighestOf(std::int64_t kind) const override;
    const IQDTTechTreeObject* RowOf(std::int64_t kind, std::int64_t level) const override;
    List<ObjID> SkillsOf(std::int64_t kind, std::int64_t level) const override;
    Look LookOf(std::int64_t kind) const override;
    bool IsHook(std::int64_t kind, std::int64_t level) const override;
    std::optional<Progress> ProgressOf(std::int64_t kind) const override;
    void Open(const TechNode& node, bool touched) const override;
};
class CommanderTechs : public LabTechs {  // the commander's tactics in one of his preset slots
public:
    explicit CommanderTechs(std::int32_t slot) : m_slot(slot) {}
    std::optional<std::int64_t> LevelOf(std::int64_t kind) const override;
    std::optional<Progress> ProgressOf(std::int64_t) const override { return {}; }
    std::string_view CompleteEffect() const override { return "FX_UI_COMMNADER_TECH"; }
    std::string_view CompleteClip() const override { return "fx_ui_commandertactics_learn"; }
    bool CompletesLoudly() const override { return true; }
    void Open(const TechNode& node, bool touched) const override;

private:
    std::int32_t m_slot;
};

class GuildTechs : public TechOwner {  // the guild's research; members donate for one per category at a time
public:
    std::optional<std::int64_t> LevelOf(std::int64_t kind) const override;
    std::int64_t HighestOf(std::int64_t kind) const override;
    const IQDTTechTreeObject* RowOf(std::int64_t kind, std::int64_t level) const override;
    List<ObjID> SkillsOf(std::int64_t kind, std::int64_t level) const override;
    Look LookOf(std::int64_t kind) const override;
    EnumCategory NeededAs() const override { return EnumCategory::GuildResearch; }
    std::optional<Progress> ProgressOf(std::int64_t kind) const override;
    void Open(const TechNode& node, bool touched) const override;
};

class TechTreeSheet {
public:
    class Block : public UISheetBlock<TechNode> {
    public:
        static constexpr const char* OBJECTID = "itemblock";
        Bound<SceneObject> goNode{"goNode"};
        Bound<RadioObjects> m_rdoFrame{"goNode/m_rdoFrame"};
        Bound<Sprite> m_sprIcon{"goNode/m_sprIcon"}, m_sprState{"goNode/m_sprState"};
        Bound<Sprite> m_sprLevelBG{"goNode/m_sprLevelBG"};
        Bound<Label> m_lblName{"goNode/m_lblName"}, m_lblLevel{"goNode/m_lblLevel"};
        Bound<SceneObject> m_goTimedTaskActivated{"goNode/m_goTimedTaskActivated"};
        Bound<Label> m_lblRemainTime{"goNode/m_goTimedTaskActivated/m_lblRemainTime"};
        Bound<Sprite> m_sprRemainTime{"goNode/m_goTimedTaskActivated/m_sprRemainTime"};
        Bound<SceneObject> m_goHooking{"goNode/m_goHooking"}, m_goFxNode{"goNode/m_goFxNode"};
        KeptUIEffect learning{"goNode/m_goFxLoopNode"};
        BoundList<Sprite> m_sprLines{"goNode/m_sprLines", TechTreeNode::COUNT_COLUMN};

        void PlayOnce(std::string_view effect, std::string_view clip);

    protected:
        void OnUpdatedBlock(const TechNode& node) override;

    private:
        Routine PlayEffect(std::string effect, std::string clip);
    };

    explicit TechTreeSheet(const char* name) : sheet(name) {}
    void Bind(GUIDisplay& window);
    // Scrolls to what is being learned.
    void Show(const IClientQDTTechTree& tree, std::shared_ptr<const TechOwner> owner);
    void Refresh();
    void Tick();  // updates the research in progress
    void MoveTo(std::uint64_t kind, bool opens, EnumScrollMode mode = EnumScrollMode::Instant);
    void PlayComplete(std::uint64_t kind);

    Bound<UISheet> sheet;

private:
    std::vector<TechNode> Nodes() const;
    int Find(std::uint64_t kind) const;
    void Open(const TechNode& node, bool touched);
    void Touch(const TechNode& node) { Open(node, true); }
    void PlayOpened(const std::vector<TechNode>& before);

    const IClientQDTTechTree* m_tree = nullptr;
    std::shared_ptr<const TechOwner> m_owner;
    std::uint64_t m_touched = 0;
};

}  // namespace game
