// A sound or a piece of music, as the bytes of its Ogg Vorbis file. Making one decodes nothing.
#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Ptr.h"

#include <optional>
#include <string_view>

class Archive;

class AudioClip
{
public:
    // A built-in clip by its path without the ending, such as "AudioClips/EFM_Logo"; none when it is missing.
    static Ptr<AudioClip> Load(std::string_view path);
    static Ptr<AudioClip> Load(const Archive& archive, std::string_view name);
    // None when there are no bytes, or they are no Ogg Vorbis.
    static Ptr<AudioClip> FromBytes(std::string name, std::optional<Bytes> file);

    const std::string& Name() const { return m_Name; }
    double Length() const { return m_Seconds; }

private:
    friend class Speaker;

    std::string m_Name;
    Bytes m_File;
    double m_Seconds = 0;
};
