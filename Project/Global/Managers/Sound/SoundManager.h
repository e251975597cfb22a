#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Data/GLEnum/Sounds.h"

#include <map>

class AudioClip;
class AudioSource;

// Every sound of the game, in two lists: the global one, there from sign-in on, and the current scene's. A clip whose
// name begins with "BGM_" obeys the music setting, one with "EFM_" the effects setting.
class SoundManager : public Component
{
public:
    using PlayType = GLEnum::SoundPlayType;

    // A member of any scene's sound enumeration. Only its number counts: it is read as one of the current scene's.
    struct SceneSound
    {
        template <NamedEnum E>
            requires(!std::same_as<E, GLEnum::GlobalSound>)
        SceneSound(E member) : value(static_cast<int>(member))
        {
        }

        int value;
    };

    void Init();
    // Once the archives are open.
    void MakeGlobalSoundList();
    // A story's list starts empty: its scene adds the clips that the story names.
    void MakeSceneSoundList(GLEnum::SceneType currSceneType);
    void AddAudioClip(const std::string& soundName, bool isLocal);

    void PlayGlobalSound(PlayType type, GLEnum::GlobalSound sound, std::optional<float> volume = {});
    void PlaySceneSound(PlayType type, SceneSound sound);
    void PlaySceneSound(PlayType type, const std::string& sceneSoundName);
    // Any one of the range, both ends included.
    void PlayGlobalSound(PlayType type, GLEnum::GlobalSound from, GLEnum::GlobalSound to);
    void PlaySceneSound(PlayType type, SceneSound from, SceneSound to);

    void StopGlobalSound(GLEnum::GlobalSound sound);
    void StopSceneSound(SceneSound sound);
    void StopSceneSound(const std::string& sceneSoundName);
    void StopAllSceneSound(bool includeLoopType);
    // From 0 to 1, for every piece in the lists.
    void SetMusicVolume(float volume);
    // After a setting changed: what is switched off stops, loops that are still wanted come back.
    void UpdateSoundState();
    // The menu key: turns the switch of the music over, and that of the effects.
    void ToggleSound();
    Event<> Toggled;

private:
    struct SoundList
    {
        void Renew(SceneObject& parent, const std::string& name);
        void Add(const Ptr<AudioClip>& clip);
        Ref<AudioSource> Find(const std::string& name, const std::string& who) const;
        void Play(const std::string& name, PlayType type, std::optional<float> volume = {}) const;
        void Stop(const std::string& name) const;

        Ref<SceneObject> object;
        std::map<std::string, Ref<AudioSource>> sources;
    };

    std::string GetSoundTypeString(int value) const;

    Ref<SceneObject> m_SoundParentObj;
    SoundList m_GlobalSound;
    SoundList m_SceneSound;
    GLEnum::SceneType m_CurrSceneType = GLEnum::SceneType::None;
};

SoundManager& SoundMgr();
