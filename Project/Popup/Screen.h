#pragma once
// The headers that the .cpp file of a screen usually needs: for its template, the player's data, texts, popups and
// requests. Don't include this file in headers, so that they stay light.

#include "Engine/Core/Format.h"
#include "Engine/Draw/Marks.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Reply.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/View.h"
