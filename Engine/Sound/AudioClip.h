// A sound or a piece of music, as the bytes of its Ogg Vorbis file. It is decoded only when it is played.
#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Ptr.h"

#include <optional>
#include <string_view>

class Archive;

class AudioClip
{
public:
    // A built-in clip by its path without the extension, such as "AudioClips/EFM_Logo". Null if it is missing.
    static Ptr<AudioClip> Load(std::string_view path);
    static Ptr<AudioClip> Load(const Archive& archive, std::string_view name);
    // Null if there is no file, or it is not Ogg Vorbis.
    static Ptr<AudioClip> FromBytes(std::string name, std::optional<Bytes> file);

    const std::string& Name() const { return m_Name; }
    double Length() const { return m_Seconds; }

private:
    friend class Speaker;

    std::string m_Name;
    Bytes m_File;
    double m_Seconds = 0;
};
