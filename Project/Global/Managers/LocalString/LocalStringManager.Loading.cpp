#include "Project/Global/Managers/LocalString/LocalStringManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Net/HttpClient.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/FileManager.h"
#include "Project/Data/JStruct.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"
#include "Project/Global/Managers/LocalString/ServerLocalString.h"
#include "Project/Global/Managers/LocalString/SourceLocalString.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"

namespace
{
// The chosen language, or the device's if none is chosen. If the server doesn't offer it: English, else the device's
// language, else the first one that is offered.
SystemLanguage OfferedLanguage(SystemLanguage chosen, const LoadServerConfigCBData::SupportLang& offer)
{
    const SystemLanguage device = App().Device().language;
    const SystemLanguage wanted = chosen == SystemLanguage::Unknown ? device : chosen;
    for (const SystemLanguage language : {wanted, GLConst::DEFAULT_LANGUAGE, device})
        if (offer.IsSupportLang(language))
            return language;
    return offer.SupportLangSet.empty() ? GLConst::DEFAULT_LANGUAGE : offer.SupportLangSet.front();
}

// Null for a broken file. The texts that the file lacks come from the built-in table.
std::unique_ptr<ILocalString> ReadFile(std::string_view xml, SystemLanguage language)
{
    std::unique_ptr<ServerLocalString> table = ServerLocalString::ParseXMLData(xml);
    if (table)
        table->TakeMissing(language);
    return table;
}
} // namespace

void LocalStringManager::Init()
{
    const SystemLanguage saved = Config().SavedLanguageCode();
    if (saved == SystemLanguage::Unknown)
    {
        Log::Info(Format("LocalStringManager::Init Set system language : {0}", App().Device().language));
        SetSourceString(App().Device().language);
    }
    else if (!LoadCachedString(saved))
    {
        // This makes the next sign-in download the texts again.
        Config().SavedLanguageCode.Set(SystemLanguage::Unknown);
        SetSourceString(saved);
    }
    GL::Inst().GetTitleFont();
}

SystemLanguage LocalStringManager::Language() const
{
    return Config().LanguageCode();
}

void LocalStringManager::SetSourceString(SystemLanguage language)
{
    m_LocalStringManager = std::make_unique<SourceLocalString>(language);
    Config().LanguageCode.Set(BuiltInTexts::LanguageFor(language));
}

bool LocalStringManager::LoadCachedString(SystemLanguage language)
{
    const std::string xml = FileManager::LoadLangXMLFromFile(language);
    if (xml.empty())
        return false;
    std::unique_ptr<ILocalString> table = ReadFile(xml, language);
    if (!table)
    {
        FileManager::DeleteLangXMLFile(language);
        Config().LanguageVer.Set(0);
        return false;
    }
    m_LocalStringManager = std::move(table);
    Config().LanguageCode.Set(language);
    return true;
}

void LocalStringManager::LoadServerString(const LoadServerConfigCBData::SupportLang& supportLangData,
                                          Handler<bool> callBack)
{
    const SystemLanguage language = OfferedLanguage(Language(), supportLangData);
    Config().LanguageCode.Set(language);
    const int version = supportLangData.Ver;
    if (language == Config().SavedLanguageCode() && version == Config().LanguageVer())
    {
        callBack(true);
        return;
    }
    // The code tables contain texts too, so they must be loaded again.
    Config().CodeDataVersion.Set(ConfigData::CODEDATA_VERSION_NONE);

    const auto onReply = [this, language, version, callBack](const Ptr<CommonCBData>& cbData)
    {
        // The callback must be called after every kind of error, since the sign-in waits for it.
        const GL::CallBack fail = [callBack](bool) { callBack(false); };
        if (GL::Inst().CheckNTCommonCBData(cbData, GL::CallBackDict{{cbData->ResCode, fail}}))
            callBack(TakeDownloadedString(language, version, cbData.As<LoadLocalLanguageCBData>()->XMLString));
    };
    HttpNetMgr().LoadLocalLanguage(supportLangData.Url + Format(GLConst::LANGUAGE_FILENAME, version, language),
                                   {this, onReply});
}

bool LocalStringManager::TakeDownloadedString(SystemLanguage language, int version, std::string_view xml)
{
    std::unique_ptr<ILocalString> table = ReadFile(xml, language);
    if (!table)
    {
        App().Single<HttpClient>().Distrust();
        return false;
    }
    m_LocalStringManager = std::move(table);
    FileManager::SaveLangXMLToFile(language, xml);
    Config().SavedLanguageCode.Set(language);
    Config().LanguageVer.Set(version);
    GL::Inst().GetTitleFont();
    return true;
}

void LocalStringManager::ExtractFormatData(const JStruct::FormatCodeData& formatCodeDataTemp)
{
    m_FormatCodeData = {};
    for (const auto& record : formatCodeDataTemp.FormatDataList)
        m_FormatCodeData.AddFormatData({record.FID, record.Val});
}
