#pragma once

#include <string>

// The JSON text of a request or a reply, for the log. "***" replaces each password, token and receipt, at any depth.
std::string WithoutSecrets(const std::string& text);
