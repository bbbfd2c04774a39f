#include Hidden/TavoUI/InlineText
