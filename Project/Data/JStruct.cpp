#include "Project/Data/JStruct.h"

#include "Engine/Core/Format.h"

std::string JStruct::CommonCBData::ToString() const
{
    return Format("ResCode : {0}, ResMessage : {1}, ClientVersion : {2}, MarketURL : {3}, CodeDataVersion : {4}, "
                  "State : {5}, StateStartTime : {6}, StateDurationTime : {7}",
                  ResCode, ResMessage, ClientVersion, MarketURL, CodeDataVersion, State, StateStartTime,
                  StateDurationTime);
}
