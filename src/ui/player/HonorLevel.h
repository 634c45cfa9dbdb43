// Parts for windows about the player's honor: how far he is in his level, and what each level brings.
//     HonorBar honor{"lbl_currentLevel", "lbl_nextLevel", "prog_exp"};
//     honor.Show();
#pragma once
#include "ui/sheets/UISheet.h"

namespace game {

struct HonorBar {
    HonorBar(const char* level, const char* points, const char* bar) : level(level), points(points), bar(bar) {}
    void Show() const;  // changes nothing if the player has no honor yet
    Bound<Label> level, points;
    Bound<ProgressBar> bar;
};
std::string HonorTitle(std::int64_t level);
bool IsLastHonorLevel(std::int64_t level);
std::vector<ObjID> HonorRewards(std::int64_t from, std::int64_t to);  // rewards of the levels after `from`, up to `to`

struct HonorBuff {  // one effect on one kind of target
    std::uint64_t effect = 0, target = 0;
    ObjID value = {};
};
std::vector<HonorBuff> HonorBuffs(std::int64_t level);  // lists an effect once, even if several buffs have it

// A list of these buffs, whose rows appear one by one:
//     ShowHonorBuffs(*sheet, level);
//     run(RevealHonorBuffs(sheet, 2.5));
struct HonorBuffItem {
    HonorBuff buff;
    bool isRevealed = false;
};
class HonorBuffRow final : public UISheetBlock<HonorBuffItem> {
public:
    static constexpr const char* OBJECTID = "sheet_Buff";
    Bound<SceneObject> _Root_Block{"_Root_Block"};
    Bound<Sprite> _Sprite_BuffIcon{"_Root_Block/_Sprite_BuffIcon"};
    Bound<Label> _Label_BuffName{"_Root_Block/_Label_BuffName"}, _Label_BuffValue{"_Root_Block/_Label_BuffValue"};

protected:
    void OnUpdatedBlock(const HonorBuffItem& item) override;
};
void ShowHonorBuffs(UISheet& sheet, std::int64_t level);
Routine RevealHonorBuffs(Ref<UISheet> sheet, double delay);

}  // namespace game
