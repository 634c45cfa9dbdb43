// A row of CLIENT_CDR_BUFF_INFO as lists show it: what the player's buffs add up to there.
//     const CommanderBuff buff = CommanderBuffOf(row, &SumOfAll);
//     if (!buff.isEmpty) rows.push_back({buff.name, buff.value});
#pragma once
#include <functional>
#include <string>

#include "data/tables/CLIENT_CDR_BUFF_INFO.h"
#include "model/buffs/CUserBuffManager.h"

namespace game {

struct CommanderBuff {
    std::string name, value;  // without a value for a row that is only a title
    bool isEmpty = true;
    bool hasAny = false;  // perhaps in a way that isn't shown
};
CommanderBuff CommanderBuffOf(const CLIENT_CDR_BUFF_INFO::tagTABLE& row,
                              const std::function<BuffValue(const BuffQuery&)>& sum);

}  // namespace game
