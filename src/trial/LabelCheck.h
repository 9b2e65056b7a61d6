#pragma once

class SceneObject;

// Looks at the labels on the screen as a proofreader would, and tells each that is empty, shows its key or a letter
// that no font has, doesn't fit its box, has shrunk too far to be read, or runs out of its panel or into another label.
std::vector<std::string> FindFlawedLabels(const SceneObject& root);

// The same for texts that no picture has room for. The family is a pattern of keys as the shell knows them: "Tip.*",
// "Skill.*.@(Text|Total)". Each label that shows one of its texts tries them all, in every language, with that number
// for their placeholders.
std::vector<std::string> FindFlawedTexts(const SceneObject& root, const std::string& family, const std::string& number);

// The same for every label that names its text, hidden or not. The root must be inactive, so that nothing wakes.
std::vector<std::string> FindFlawedKeys(SceneObject& root);
