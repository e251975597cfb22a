#include "Project/Global/Managers/Sound/SoundManager.h"

#include "Engine/Core/Random.h"
#include "Engine/Scene/Application.h"
#include "Engine/Sound/AudioSource.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"

using namespace GLEnum;

namespace
{
const std::string SOUND_RES_PATH = "AudioClips/";

// Null for a scene without sounds of its own.
const EnumNames* SoundsOf(SceneType scene)
{
    static const std::map<SceneType, const EnumNames*> SOUNDS = {
        {SceneType::LogoScene, &EnumNames::Of<LogoSceneSound>()},
        {SceneType::LoginScene, &EnumNames::Of<LoginSceneSound>()},
        {SceneType::TerritoryScene, &EnumNames::Of<TerritorySceneSound>()},
        {SceneType::ShrineScene, &EnumNames::Of<ShrineSceneSound>()},
        {SceneType::BattleScene, &EnumNames::Of<BattleSceneSound>()},
        {SceneType::BattleFieldScene, &EnumNames::Of<BattleSceneSound>()},
    };
    return SOUNDS.contains(scene) ? SOUNDS.at(scene) : nullptr;
}

std::vector<std::string> ClipNames(const EnumNames& sounds)
{
    std::vector<std::string> names;
    for (const EnumNames::Member& member : sounds.Members())
        if (member.name != "None" && member.name != "Count")
            names.emplace_back(member.name);
    return names;
}

bool IsBGM(const AudioSource& source)
{
    return source.Clip()->Name().starts_with("BGM_");
}

bool IsSwitchedOn(const AudioSource& source)
{
    ConfigData& config = Config();
    return IsBGM(source) ? config.BGMOn() : source.Clip()->Name().starts_with("EFM_") && config.EFMOn();
}

// Music never starts again while it plays; effects may overlap.
bool CanPlaySound(const AudioSource& source)
{
    return IsSwitchedOn(source) && !(IsBGM(source) && source.IsPlaying());
}

void Silence(AudioSource& source)
{
    source.Stop();
    source.SetLoop(false);
}

int AnyOf(int from, int to)
{
    return App().Single<Random>().RangeInclusive(from, to);
}
} // namespace

// ---- SoundList: adding, playing and stopping sounds

void SoundManager::SoundList::Renew(SceneObject& parent, const std::string& name)
{
    Destroy(object);
    sources.clear();
    ResourceMgr().UnloadUnusedAssets();
    object = parent.CreateChild(name);
}

void SoundManager::SoundList::Add(const Ptr<AudioClip>& clip)
{
    if (clip && !sources.contains(clip->Name()))
        sources[clip->Name()] = object->Add<AudioSource>([&](AudioSource& source) { source.SetClip(clip); });
}

Ref<AudioSource> SoundManager::SoundList::Find(const std::string& name, const std::string& who) const
{
    if (sources.contains(name))
        return sources.at(name);
    // Before the list has been built, a missing sound is no reason for a warning.
    if (object && name != "None")
        Log::Warning("SoundManager::" + who + " -> AudioSource is null: " + name);
    return nullptr;
}

void SoundManager::SoundList::Play(const std::string& name, PlayType type, std::optional<float> volume) const
{
    const Ref<AudioSource> source = Find(name, "PlaySound");
    if (!source)
        return;
    // Marks the source as a loop even if the settings keep it silent, so that `UpdateSoundState` can start it later.
    if (type == PlayType::Loop)
    {
        source->SetLoop(true);
        source->SetVolume(volume.value_or(source->Volume()));
    }
    if (CanPlaySound(*source))
        type == PlayType::Loop ? source->Play() : source->PlayOneShot(volume.value_or(1));
}

void SoundManager::SoundList::Stop(const std::string& name) const
{
    if (const Ref<AudioSource> source = Find(name, "StopSound"))
        Silence(*source);
}

// ---- Building the sound lists

void SoundManager::Init()
{
    m_SoundParentObj = Node().CreateChild("Sounds");
}

void SoundManager::MakeGlobalSoundList()
{
    m_GlobalSound.Renew(*m_SoundParentObj, "GlobalSound");
    for (const std::string& name : ClipNames(EnumNames::Of<GlobalSound>()))
        m_GlobalSound.Add(ResourceMgr().GetAudioClip(SOUND_RES_PATH, name));
}

void SoundManager::MakeSceneSoundList(SceneType currSceneType)
{
    if (currSceneType == m_CurrSceneType && currSceneType != SceneType::VisualNovelScene)
        return;
    m_CurrSceneType = currSceneType;
    m_SceneSound.Renew(*m_SoundParentObj, NameOf(currSceneType));

    const bool isBeforeArchives = currSceneType == SceneType::LogoScene || currSceneType == SceneType::LoginScene;
    if (const EnumNames* sounds = SoundsOf(currSceneType))
        for (const std::string& name : ClipNames(*sounds))
            AddAudioClip(name, isBeforeArchives);
}

void SoundManager::AddAudioClip(const std::string& soundName, bool isLocal)
{
    m_SceneSound.Add(isLocal ? AudioClip::Load(SOUND_RES_PATH + soundName)
                             : ResourceMgr().GetAudioClip(SOUND_RES_PATH, soundName));
}

// ---- Playing and stopping sounds

void SoundManager::PlayGlobalSound(PlayType type, GlobalSound sound, std::optional<float> volume)
{
    m_GlobalSound.Play(NameOf(sound), type, volume);
}

void SoundManager::PlayGlobalSound(PlayType type, GlobalSound from, GlobalSound to)
{
    PlayGlobalSound(type, static_cast<GlobalSound>(AnyOf(static_cast<int>(from), static_cast<int>(to))));
}

void SoundManager::PlaySceneSound(PlayType type, SceneSound sound)
{
    PlaySceneSound(type, GetSoundTypeString(sound.value));
}

void SoundManager::PlaySceneSound(PlayType type, const std::string& sceneSoundName)
{
    m_SceneSound.Play(sceneSoundName, type);
}

void SoundManager::PlaySceneSound(PlayType type, SceneSound from, SceneSound to)
{
    PlaySceneSound(type, GetSoundTypeString(AnyOf(from.value, to.value)));
}

void SoundManager::StopGlobalSound(GlobalSound sound)
{
    m_GlobalSound.Stop(NameOf(sound));
}

void SoundManager::StopSceneSound(SceneSound sound)
{
    StopSceneSound(GetSoundTypeString(sound.value));
}

void SoundManager::StopSceneSound(const std::string& sceneSoundName)
{
    m_SceneSound.Stop(sceneSoundName);
}

void SoundManager::StopAllSceneSound(bool includeLoopType)
{
    for (const auto& [name, source] : m_SceneSound.sources)
        if (includeLoopType || !source->Loop())
            Silence(*source);
}

void SoundManager::SetMusicVolume(float volume)
{
    for (const SoundList* list : {&m_GlobalSound, &m_SceneSound})
        for (const auto& [name, source] : list->sources)
            if (IsBGM(*source))
                source->SetVolume(volume);
}

void SoundManager::UpdateSoundState()
{
    for (const SoundList* list : {&m_GlobalSound, &m_SceneSound})
        for (const auto& [name, source] : list->sources)
        {
            if (!IsSwitchedOn(*source))
                source->Stop();
            else if (source->Loop() && !source->IsPlaying())
                source->Play();
        }
}

void SoundManager::ToggleSound()
{
    ConfigData& config = Config();
    config.BGMOn.Set(!config.BGMOn());
    config.EFMOn.Set(!config.EFMOn());
    UpdateSoundState();
    Toggled.Raise();
}

std::string SoundManager::GetSoundTypeString(int value) const
{
    const EnumNames* sounds = SoundsOf(m_CurrSceneType);
    return sounds ? sounds->Name(value) : value == -1 ? "None" : "";
}

SoundManager& SoundMgr()
{
    return Manager<SoundManager>();
}
