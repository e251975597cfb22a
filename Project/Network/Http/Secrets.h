#pragma once

#include <string>

// The JSON text of a request or a reply as the log may show it: passwords, tokens and receipts read "***", at any
// depth.
std::string WithoutSecrets(const std::string& text);
