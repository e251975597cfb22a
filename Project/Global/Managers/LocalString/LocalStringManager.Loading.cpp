#include "Project/Global/Managers/LocalString/LocalStringManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/LocalString/SourceLocalString.h"

void LocalStringManager::Init()
{
    Log::Info(Format("LocalStringManager::Init Set system language : {0}", App().Device().language));
    SetSourceString(App().Device().language);
}

void LocalStringManager::SetSourceString(SystemLanguage language)
{
    m_LocalStringManager = std::make_unique<SourceLocalString>(language);
}
