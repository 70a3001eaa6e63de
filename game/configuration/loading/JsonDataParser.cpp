/*
 * Turns a text into a document in a fixed order: parse, demand settings, ask PlayableDocument what
 * is missing, and tell the tracker last. Each refusal is thrown as an exception, so the single
 * handler below logs it and returns null.
 */
#include "game/configuration/loading/JsonDataParser.h"

#include "game/configuration/GameConfigDebug.h"
#include "game/configuration/loading/PlayableDocument.h"

namespace VModules::GameConfiguration::ConfigLoader {

ADataLoader::Document JsonDataParser::ParseAndReport(const std::string& text) const {
    try {
        ADataLoader::Document document = ConfigData::Parse(text);
        // An error page may be a document as well, but an empty one.
        if (!document->Settings()) throw ContentError("the document has no settings");
        std::string lack = PlayableDocument::isDemanded ? PlayableDocument::Lack(*document) : "";
        if (!lack.empty()) throw ContentError("nobody could fight with this document: it lacks " + lack);
        // Reached only after the checks, so a refused document leaves the recorded variant as it
        // was.
        m_tracker->SetCurrentConfig(document->variant);
        return document;
    } catch (const std::exception& problem) {
        GameConfigDebug::LogException(problem);
        return nullptr;
    }
}

}  // namespace VModules::GameConfiguration::ConfigLoader
