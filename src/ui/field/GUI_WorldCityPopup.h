// Lists the cities of the world war: who holds each, and when it can be fought for.
//     Open<GUI_WorldCityPopup>();
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_ACK;
}

class GUI_WorldCityPopup final : public PopupDisplay {
public:
    enum class Status { None, Run, Wait, Ready, End };  // Wait: its turn comes later in the same siege
    struct ItemData {
        ObjID city;
        Status status = Status::None;
        std::int64_t end = 0;  // of this status, in seconds since 1970; 0: not known
        std::string guild;     // the guild that holds the city
        std::int64_t mark = 0;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum { kGo, kSiege };
        static constexpr const char* OBJECTID = "SheetBlock";
        Bound<Sprite> spr_City{"spr_City"};
        Bound<Label> lbl_CityName{"lbl_CityName"}, lbl_Condition{"lbl_Condition"}, lbl_Time{"lbl_Time"};
        Bound<Label> lbl_Location{"lbl_Location"}, lbl_NoGuild{"lbl_NoGuild"};
        Bound<SceneObject> go_GuildInfo{"go_GuildInfo"};
        Bound<Label> lbl_GuildName{"go_GuildInfo/lbl_GuildName"};
        Bound<Sprite> spr_GuildMark{"go_GuildInfo/spr_GuildMark"}, spr_GuildMarkBG{"go_GuildInfo/spr_GuildMarkBG"};
        Bound<Button> btn_Location{"btn_Location"}, btn_Rank{"btn_Rank"};
        void ShowTime();

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_WorldSiegeWar{"sheet_WorldSiegeWar"};

protected:
    void OnBuilt() override;

private:
    void AskForSieges();
    void PassTime();
    void OnTold(const proto::GS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_ACK& answer);
    void OnClickButton(ItemData& city, int button);
};

}  // namespace game
