/*
 * Makes packed bundles and separate pictures available in two ways. Offer maps download paths to
 * folders and pages of the server, while Mount and MountFolder hand file sets straight to the
 * bundle manager, without a download. Both of these go through Replace.
 */
#include "sample/files/SampleBundles.h"

#include "engine/bundles/AssetBundle.h"
#include "engine/bundles/BundleFile.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "sample/files/Files.h"

void SampleBundles::Offer(Files& files) {
    files.SetFolder("/resources/eventimg", AppFolders::Assets() + "/EventPictures");
    files.SetFolder("/resources/image/PackageAD", AppFolders::Assets() + "/PackageAD");
    files.SetFolder("/resources/webimages", AppFolders::Assets() + "/HousePreviews");
    // Each of these pictures gets its own page, which reads the file anew at every request.
    for (const std::string name : {"00_HouseMainTutoImg.png", "01_HouseMainTutoImg.png"})
        files.SetPage("/resources/" + name, [file = AppFolders::Assets() + "/GuidePictures/" +
                                                    name](const std::string&) { return Files::Page{ReadFile(file)}; });
    for (const std::string quality : {"", "_mid", "_low"})
        files.SetFolder("/assetbundles/1/android" + quality, AppFolders::Packaged());
}

// Unloads the name first, so that a repeated call ends with the latest files mounted.
static void Replace(BundlePatchManager& manager, const std::string& name, std::shared_ptr<const FileSet> files) {
    manager.AssetBundle_Unload(name);
    manager.AssetBundle_Add(AssetBundle::Mount(name, std::move(files)), name);
}

void SampleBundles::Mount() {
    static const auto opened = [] { // once per process, because most tests mount the bundles
        std::vector<std::shared_ptr<const BundleFile>> all;
        for (const std::string& name : AssetBundleGroupName::GetAllAssetbundleNames())
            all.push_back(BundleFile::Open(AppFolders::Packaged() + "/" + FileSet::LowerCase(name)));
        return all;
    }();
    BundlePatchManager& manager = *BundlePatchManager::Instance();
    // Every call mounts all bundles again, so one that MountFolder has replaced gets its packed
    // files back.
    for (const auto& file : opened) Replace(manager, file->Name(), file);
}

void SampleBundles::MountFolder(const std::string& bundleName, const std::string& folder) {
    Replace(*BundlePatchManager::Instance(), bundleName, FileSet::OfFolder(folder, FileSet::By::Name));
}
