#include "base/registry/AttributedBaseObject.h"
#include "base/registry/BaseRegistry.h"

#include <QObject>
#include <benchmark/benchmark.h>
#include <map>
#include <random>

using namespace Brenlix;
using namespace Brenlix::BASE;

namespace {

/// Passes three constructor levels, like most objects of a building.
class Post : public AttributedBaseObject {
    BRENLIX_OBJECT
public:
    Post() { registerAs(QObject::tr("Pfosten")); }
};
const ClassRecord Post::ms_kRTTI("Post", &AttributedBaseObject::ms_kRTTI);

std::vector<SmartPtr<Post>> makePosts(benchmark::State& state) {
    std::vector<SmartPtr<Post>> posts(state.range(0));
    for (SmartPtr<Post>& post : posts)
        post = new Post;
    return posts;
}

/// What two plain maps cost for the same number of objects.
void bareMaps(benchmark::State& state) {
    for (auto _ : state) {
        std::map<unsigned int, int> numbers;
        std::map<std::string, int> names;
        for (int i = 0; i < state.range(0); ++i) {
            numbers.emplace(i, i);
            names.emplace("Pfosten" + std::to_string(i), i);
        }
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

void createAndDestroy(benchmark::State& state) {
    for (auto _ : state)
        makePosts(state);
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

/// One dies, one is born, anywhere in the crowd.
void replace(benchmark::State& state) {
    std::vector<SmartPtr<Post>> posts = makePosts(state);
    std::mt19937 random;
    for (auto _ : state) {
        SmartPtr<Post>& post = posts[random() % posts.size()];
        post = nullptr;
        post = new Post;
    }
}

void lookUpById(benchmark::State& state) {
    const std::vector<SmartPtr<Post>> posts = makePosts(state);
    std::mt19937 random;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            BaseRegistry::getInstance()->getObject("Post" + std::to_string(random() % posts.size() + 1)));
}

/// Nearly every name that an object could have is taken.
void clashingNames(benchmark::State& state) {
    const std::vector<SmartPtr<Post>> posts = makePosts(state);
    for (std::size_t i = 0; i < posts.size(); ++i)
        posts[i]->setName("Post" + std::to_string(posts.size() - i));
    std::mt19937 random;
    for (auto _ : state) {
        const SmartPtr<Post>& post = posts[random() % posts.size()];
        post->setName("no number");
        post->setBaseName("");
    }
}

} // namespace

BENCHMARK(bareMaps)->Arg(5000)->Arg(10000)->Arg(20000);
BENCHMARK(createAndDestroy)->Arg(5000)->Arg(10000)->Arg(20000);
BENCHMARK(replace)->Arg(5000)->Arg(10000)->Arg(20000);
BENCHMARK(lookUpById)->Arg(5000)->Arg(10000)->Arg(20000);
BENCHMARK(clashingNames)->Arg(5000)->Arg(10000)->Arg(20000);
