#pragma once

// The kinds of account that a player can link to his progress.
enum class ELoginType { Apple, Google, Email };
