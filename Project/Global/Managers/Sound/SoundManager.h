#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Data/GLEnum/Sounds.h"

#include <map>

class AudioClip;
class AudioSource;

// All sounds of the game, in two lists: global sounds and the sounds of the current scene. The music setting applies to
// clips whose name begins with "BGM_", the effects setting to those with "EFM_".
class SoundManager : public Component
{
public:
    using PlayType = GLEnum::SoundPlayType;

    // Identifies a sound of the current scene by its number. In another scene, the same number may mean another sound.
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
    // Call this once the archives are open.
    void MakeGlobalSoundList();
    // For a story, the list starts empty. The story's scene adds the clips that the story needs.
    void MakeSceneSoundList(GLEnum::SceneType currSceneType);
    void AddAudioClip(const std::string& soundName, bool isLocal);

    void PlayGlobalSound(PlayType type, GLEnum::GlobalSound sound, std::optional<float> volume = {});
    void PlaySceneSound(PlayType type, SceneSound sound);
    void PlaySceneSound(PlayType type, const std::string& sceneSoundName);
    // Play a random sound of the range, which includes both ends.
    void PlayGlobalSound(PlayType type, GLEnum::GlobalSound from, GLEnum::GlobalSound to);
    void PlaySceneSound(PlayType type, SceneSound from, SceneSound to);

    void StopGlobalSound(GLEnum::GlobalSound sound);
    void StopSceneSound(SceneSound sound);
    void StopSceneSound(const std::string& sceneSoundName);
    void StopAllSceneSound(bool includeLoopType);
    // Sets the volume of all music, from 0 to 1.
    void SetMusicVolume(float volume);
    // Called when a setting has changed: stops what is switched off, and restarts the loops that should play.
    void UpdateSoundState();
    // Called for the menu key. Toggles the music setting and the effects setting.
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
