// A main reward of a pass: its picture and how many of it the pass gives. A touch explains it.
//     sheet->SetItems<MainRewardRow>({{reward, 8}, …});
#pragma once
#include "core/ObjID.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct MainReward {
    ObjID item;
    std::int64_t count = 0;
};
class MainRewardRow final : public UISheetBlock<MainReward> {
public:
    static constexpr const char* OBJECTID = "RewardBloock";
    Bound<Button> button{""};
    Bound<Sprite> m_ItemIcon{"m_ItemIcon"};
    Bound<Label> m_lblNumber{"m_lblNumber"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const MainReward& reward) override;
};

}  // namespace game
