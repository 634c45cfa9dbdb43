// Shows one of a hero's cores in detail: how far its next level is, what that level takes, and what each level brings.
//     HeroCorePanel cores{"coreUI"};
//     cores.Show(hero, EnumCoreType::Skill);   // as often as you like; null hides it
#pragma once
#include "core/Ptr.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct HeroObj;

class HeroCorePanel {
public:
    struct Requirement {
        std::string_view name;  // a text key
        std::int64_t value = 0;
        bool operator==(const Requirement&) const = default;
    };
    class RequirementBlock : public UISheetBlock<Requirement> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_requirements";
        Bound<Label> lblTitle{"lblTitle"}, lblValue{"lblValue"};

    protected:
        void OnUpdatedBlock(const Requirement& item) override;
    };
    struct Buff {
        std::int64_t level = 0;
        std::string text;
        bool isReached = false, isNext = false;
        bool operator==(const Buff&) const = default;
    };
    class BuffBlock : public UISheetBlock<Buff> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_buff";
        Bound<Label> lblCoreLevel{"lblCoreLevel"}, lblBuff{"lblBuff"};
        Bound<Sprite> sprCheck{"sprCheck"}, sprStar{"sprStar"};

    protected:
        void OnUpdatedBlock(const Buff& item) override;
    };
    struct Panel {
        Bound<Label> lblNextCore{"lblNextCore"}, lblPercent{"lblPercent"}, lblLockInfo{"goLock/lblLockInfo"};
        Bound<SceneObject> goNext{"goNext"}, goComplete{"goComplete"}, goLock{"goLock"};
        Bound<SceneObject> goRequirements{"goRequirements"}, goBuff{"goBuff"};
        Bound<UISheet> sheetRequirements{"goRequirements/sheetRequirements"}, sheetBuff{"goBuff/sheetBuff"};
    };

    explicit HeroCorePanel(const char* name) : panel(name) {}
    void Show(const Ptr<const HeroObj>& hero, EnumCoreType core);

    BoundGroup<Panel> panel;

private:
    struct Shown {
        ObjID hero;
        EnumCoreType core{};
        int level = 0, next = 0;
        bool operator==(const Shown&) const = default;
    };
    std::optional<Shown> m_shown;
};

}  // namespace game
