// A row of CLIENT_CDR_BUFF_INFO as text for a list: its name, and the sum of the player's buffs for it.
//     const CommanderBuff buff = CommanderBuffOf(row, &SumOfAll);
//     if (!buff.isEmpty) rows.push_back({buff.name, buff.value});
#pragma once
#include <functional>
#include <string>

#include "data/tables/CLIENT_CDR_BUFF_INFO.h"
#include "model/buffs/CUserBuffManager.h"

namespace game {

struct CommanderBuff {
    std::string name, value;  // value is empty if the row is only a title
    bool isEmpty = true;
    bool hasAny = false;  // some buff applies, even if `value` doesn't show it
};
CommanderBuff CommanderBuffOf(const CLIENT_CDR_BUFF_INFO::tagTABLE& row,
                              const std::function<BuffValue(const BuffQuery&)>& sum);

}  // namespace game
