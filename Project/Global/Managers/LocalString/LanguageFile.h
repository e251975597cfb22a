// A server's file with the texts of one language. A tag is the name of a text or popup in Texts/, or the number of a
// tab. The file has six sections, such as these two:
//
//     <resources>
//       <data name="PopupTitle" type="simple"><string tag="BuildingPopup">Build</string></data>
//       <data name="PopupTabTitle" type="multi">
//         <target tag="BuildingPopup"><string tag="0">Field</string></target>
//       </data>
#pragma once

namespace LanguageFile
{
inline constexpr char XML_ROOT[] = "resources";
inline constexpr char XML_DATA[] = "data";
inline constexpr char XML_TARGET[] = "target";
inline constexpr char XML_STRING[] = "string";
inline constexpr char XML_ATTR_NAME[] = "name";
inline constexpr char XML_ATTR_TYPE[] = "type";
inline constexpr char XML_ATTR_TAG[] = "tag";
inline constexpr char TYPE_SIMPLE[] = "simple";
inline constexpr char TYPE_MULTI[] = "multi";

struct Section
{
    const char* name;
    const char* type;
};

inline constexpr Section MARCH_NAMES{"KingdomActionName", TYPE_SIMPLE};
inline constexpr Section TITLES{"PopupTitle", TYPE_SIMPLE};
inline constexpr Section TABS{"PopupTabTitle", TYPE_MULTI};
inline constexpr Section TIPS{"PopupTipString", TYPE_MULTI};
inline constexpr Section CAPTIONS{"ButtonString", TYPE_SIMPLE};
inline constexpr Section MESSAGES{"MessageString", TYPE_SIMPLE};
} // namespace LanguageFile
