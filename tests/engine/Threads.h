// What the other threads of a test are doing, such as its servers and those that carry the client's messages.
#pragma once

bool othersWork();     // one of them runs, or would if it had a processor
void letOthersRest();  // returns once all of them wait: what was sent has arrived
